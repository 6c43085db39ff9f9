namespace Orvane.Rules;

/// <summary>Which aims the units of a computer side follow.</summary>
public partial class AI_Behaviour
{
    public AI_Profile? mainAIProfile { get; private set; }
    public Dictionary<Guid, AI_Profile> unitsAIProfiles { get; } = [];

    /// <summary>Without units the profile is that of the whole side.</summary>
    public void applyAIProfileTo(AI_Profile aiProfile, List<Guid>? matchingUnits)
    {
        aiProfile.setGameTurnUpdated(GM.sc.currentTurn);
        if (matchingUnits is not { Count: > 0 }) mainAIProfile = aiProfile;
        foreach (var unit in matchingUnits ?? []) unitsAIProfiles[unit] = aiProfile;
    }
}
