namespace Orvane.App;

/// Whoever at this device follows the war: sounds, map, log, HUD, lessons and every open screen.
interface IWarListener : IAudience
{
    /// Takes the questions that it knows. Null leaves one to the other listeners and, in the end, to the computer.
    Task? ask(Question question) => null;
}
