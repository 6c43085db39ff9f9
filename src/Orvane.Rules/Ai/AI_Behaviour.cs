namespace Orvane.Rules;

/// <summary>Decides how each unit of a computer side behaves: by its own profile, that of its kind, or that of the whole side.</summary>
public partial class AI_Behaviour
{
    public const string defaultRole = "default";

    readonly AI_Mind mind;
    readonly Dictionary<string, AI_Profile> roleNameAIProfiles = [];

    /// <summary>The roles by name, the default one first. Each side has its own table, so that computers of different
    /// levels can play against each other.</summary>
    public Dictionary<string, AI_Role> aiRoles { get; } = [];

    public AI_Profile? mainAIProfile { get; private set; }
    public Dictionary<Guid, AI_Profile> unitsAIProfiles { get; } = [];
    public AI_Profile notSuppliedAIProfile { get; set; }

    public AI_Behaviour(AI_Mind mind)
    {
        this.mind = mind;
        notSuppliedAIProfile = new AI_Profile(new AI_Role("notsupplied", mind.player));
        loadAIRolesFromDictionary();
        foreach (var role in aiRoles.Values)
            role.compute();
    }

    /// <summary>Reads the roles from their file. Without it the computer plays the default role, because a missing file should not prevent
    /// a game between human players.</summary>
    void loadAIRolesFromDictionary()
    {
        aiRoles[defaultRole] = new AI_Role(defaultRole, mind.player);
        string path = Path.Combine(PathGameData.pathToGameAIDir, PathGameData.aiRoleDataFilename);
        try
        {
            readRoles(TextTable.read(File.ReadAllText(path)));
        }
        catch (Exception e) when (SystemUtil.isSystemError(e))
        {
            Debugger.LogError($"The computer's roles cannot be read: {e.Message}");
        }
    }

    // The file of roles is a table: each column is a role, each row a parameter. An empty cell leaves the parameter unchanged.
    void readRoles(List<List<string>> rows)
    {
        if (rows.Count == 0)
            return;
        List<AI_Role> roles =
        [
            .. rows[0].Skip(1).Select(name => aiRoles[name.ToLowerInvariant()] = new AI_Role(name.ToLowerInvariant(), mind.player)),
        ];
        foreach (var row in rows.Skip(1))
        {
            if (row is not [{ Length: > 0 } parameter, ..] || parameter.Contains("//"))
                continue;
            foreach (var (role, value) in roles.Zip(row.Skip(1)))
                if (value != "")
                    role.loadParameter(parameter, value);
        }
    }

    public void load()
    {
        unitsAIProfiles.Clear();
        roleNameAIProfiles.Clear();
        notSuppliedAIProfile = new AI_Profile(new AI_Role("notsupplied", mind.player));
        updateAIProfilesFromDictionary();
    }

    AI_Role roleNamed(string name) => aiRoles.GetValueOrDefault(name) ?? aiRoles[defaultRole];

    /// <summary>Gives the profile to these units, or to the whole side if no units are given.</summary>
    public void applyAIProfileTo(AI_Profile aiProfile, List<Guid>? matchingUnits)
    {
        aiProfile.aiRole = roleNamed(aiProfile.roleName);
        aiProfile.setGameTurnUpdated(GM.sc.currentTurn);
        if (matchingUnits is not { Count: > 0 })
            mainAIProfile = aiProfile;
        foreach (var unit in matchingUnits ?? [])
            unitsAIProfiles[unit] = aiProfile;
    }

    public AI_Profile getAIProfileForUnit(QV_Unit unit, AI_Profile? parentAIProfile) =>
        !unit.isSupplied()
            ? notSuppliedAIProfile
            : unitsAIProfiles.GetValueOrDefault(unit.id)
                ?? profileOfKind("type", unit)
                ?? parentAIProfile
                ?? mainAIProfile
                ?? ofWholeSide();

    public AI_Profile? getAIProfileForUnitInDefense(QV_Unit unit, AI_Profile? parentAIProfile) =>
        profileOfKind("typedefense", unit) ?? parentAIProfile;

    AI_Profile ofWholeSide() => mainAIProfile = new AI_Profile(aiRoles[defaultRole]);

    // All units of a kind share one profile, because only units with the same profile can move together.
    AI_Profile? profileOfKind(string prefix, QV_Unit unit)
    {
        string name = prefix + kindOf(unit, isDefending: prefix != "type");
        if (roleNameAIProfiles.TryGetValue(name, out var known))
            return known;
        return aiRoles.TryGetValue(name, out var role) ? roleNameAIProfiles[name] = new AI_Profile(role) : null;
    }

    static string kindOf(QV_Unit unit, bool isDefending) =>
        unit.isDecoy && !isDefending ? "decoy"
        : unit.role == UnitRoleType.None && unit.mainMoveDomain == DomainType.Air ? "bomber"
        : kinds[unit.role];

    static readonly Dictionary<UnitRoleType, string> kinds = Enum.GetValues<UnitRoleType>()
        .ToDictionary(role => role, role => role.ToString().ToLowerInvariant());
}
