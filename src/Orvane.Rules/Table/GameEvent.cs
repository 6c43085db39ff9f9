namespace Orvane.Rules;

/// <summary>Something that has already happened to the model. Each kind stands with the subject that tells it.</summary>
public abstract record GameEvent;
