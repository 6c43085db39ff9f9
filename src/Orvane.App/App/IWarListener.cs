namespace Orvane.App;

/// <summary>Something that is informed of all events of the war, for example the map, the log, the sounds and every open screen.</summary>
interface IWarListener : IAudience
{
    /// <summary>Lets the player answer a question of the rules. Returns null if this listener does not know the question. If no listener
    /// knows it, the computer answers.</summary>
    Task? ask(Question question) => null;
}
