namespace Orvane.App;

/// <summary>Anything at this device that follows the war: sounds, map, log, HUD, lessons and every open screen.</summary>
interface IWarListener : IAudience
{
    /// <summary>Answers a question if the listener knows it. Null leaves it to the other listeners and finally to the computer.</summary>
    Task? ask(Question question) => null;
}
