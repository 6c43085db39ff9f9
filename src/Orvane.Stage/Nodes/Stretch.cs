namespace Orvane.Stage;

[Flags]
public enum Stretch
{
    None = 0,
    Width = 1,
    Height = 2,
    Both = 3,
}
