namespace Orvane.Rules;

/// <summary>Something that has already happened in the model. Each kind of event is in the folder of the code that reports it.</summary>
public abstract record GameEvent;
