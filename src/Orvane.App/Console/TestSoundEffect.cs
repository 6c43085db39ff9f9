namespace Orvane.App;

/// <summary>Plays a random sound of moving units at each click.</summary>
sealed class TestSoundEffect : Button
{
    static readonly string[] list = ["airship", "hooves", "march", "propeller", "ship", "train", "wheels"];

    public TestSoundEffect(SoundManager? sounds)
        : base("Sound") => clicked = () => sounds?.play("Sounds/Default/" + list[Random.Shared.Next(list.Length)]);
}
