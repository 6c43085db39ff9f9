namespace Orvane.App;

/// Whether the war that was saved last can be gone on with here and now.
static class ContinueButton
{
    public static bool isShown(GlobalManager program) => GlobalManager.canContinue;
}
