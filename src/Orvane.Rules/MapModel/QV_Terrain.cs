namespace Orvane.Rules;

/// <summary>A kind of ground, which many regions can share.</summary>
public class QV_Terrain : QV_CoreModel
{
    public QV_Terrain()
        : this(SystemUtil.newGuid()) { }

    public QV_Terrain(Guid id)
        : base(id) => name = "Terrain";

    /// <summary>Whether there is only room for `maxCombatUnits` combat units of a side.</summary>
    public bool isDifficult { get; set; }
    public int maxCombatUnits { get; set; } = SharedData.regionDifficultyMaxCU;

    public DomainType domain { get; set; }
    public int moveCost { get; set; } = 1;

    public int attackModifier { get; set; }
    public int defenseModifier { get; set; }
    public int moralModifier { get; set; }
    public int siegeModifier { get; set; }
    public int pursuitModifier { get; set; }
    public int explorationModifier { get; set; }
    public int reconModifier { get; set; }

    public bool allowSupply { get; set; } = true;
    public bool forbidPursuit { get; set; }
    public bool forbidBreakthrough { get; set; }
    public bool allowCavalerySuperiority { get; set; } = true;
    public bool allowMissileSuperiority { get; set; } = true;
    public bool allowHeavySuperiority { get; set; } = true;
    public bool allowArtillerySuperiority { get; set; } = true;

    public string battleBackgroundImage { get; set; } = "";
    public string stamp { get; set; } = "";
    public string description { get; set; } = "";

    // A save contains only the id, so toDictionary is that of the base class.
    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !base.fromDictionary(dictionary))
            return false;

        forbidBreakthrough = flag("forbidBreakthrough", forbidBreakthrough);
        forbidPursuit = flag("forbidPursuit", forbidPursuit);
        allowSupply = flag("allowSupply", allowSupply);
        isDifficult = flag("isDifficult", isDifficult);
        maxCombatUnits = number("maxCU", maxCombatUnits);
        attackModifier = number("attackModifier", attackModifier);
        defenseModifier = number("defenseModifier", defenseModifier);
        moralModifier = number("moraleModifier", moralModifier);
        explorationModifier = number("explorationModifier", explorationModifier);
        pursuitModifier = number("pursuitModifier", pursuitModifier);
        reconModifier = number("reconModifier", reconModifier);
        siegeModifier = number("siegeModifier", siegeModifier);
        moveCost = number("moveCost", moveCost);
        domain = ParserUtil.getEnumFromDict(dictionary, "domain", domain);
        battleBackgroundImage = MapPictures.read(dictionary, "battleBackgroundImage", battleBackgroundImage);
        stamp = MapPictures.read(dictionary, "infoImage", stamp);
        description = ParserUtil.getStringFromDict(dictionary, "description", description);
        allowArtillerySuperiority = flag("allowArtillerySup", allowArtillerySuperiority);
        allowCavalerySuperiority = flag("allowCavalerySup", allowCavalerySuperiority);
        allowMissileSuperiority = flag("allowMissileSup", allowMissileSuperiority);
        allowHeavySuperiority = flag("allowHeavySup", allowHeavySuperiority);
        return true;

        bool flag(string key, bool current) => ParserUtil.getBooleanFromDict(dictionary, key, current);
        int number(string key, int current) => ParserUtil.getInt32FromDict(dictionary, key, current);
    }
}
