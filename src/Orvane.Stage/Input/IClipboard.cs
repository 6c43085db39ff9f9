namespace Orvane.Stage;

public interface IClipboard
{
    string text { get; set; }
}
