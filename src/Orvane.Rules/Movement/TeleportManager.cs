namespace Orvane.Rules;

public partial class TeleportManager;
