namespace Orvane.App;

/// <summary>Whoever at this device follows the war: sounds, map, log, HUD, lessons and every open screen.</summary>
interface IWarListener : IAudience
{
    /// <summary>Takes the questions that it knows. Null leaves one to the other listeners and, in the end, to the computer.</summary>
    Task? ask(Question question) => null;
}
