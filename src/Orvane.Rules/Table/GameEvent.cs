namespace Orvane.Rules;

/// Something that has already happened to the model. Each kind stands with the subject that tells it.
public abstract record GameEvent;
