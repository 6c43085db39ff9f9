namespace Orvane.App;

/// <summary>A button for developers. Each click plays one of the sounds of moving units, chosen at random.</summary>
sealed class TestSoundEffect : Button
{
    static readonly string[] list = ["airship", "hooves", "march", "propeller", "ship", "train", "wheels"];

    public TestSoundEffect(SoundManager? sounds)
        : base("Sound") => clicked = () => sounds?.play("Sounds/Default/" + list[Random.Shared.Next(list.Length)]);
}
