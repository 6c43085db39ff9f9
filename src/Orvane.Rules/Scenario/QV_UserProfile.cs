namespace Orvane.Rules;

public partial class QV_UserProfile
{
    public string userEmail { get; set; } = "";
    public string pathToPBEMSavesDir { get; set; } = "";
    public bool deletePBEMZipSavesAfterImport { get; set; }
    public DifficultyLevelType aiLevel { get; set; } = SharedData.defaultAILevel;

    public bool save(bool force) => throw new NotImplementedException();
}
