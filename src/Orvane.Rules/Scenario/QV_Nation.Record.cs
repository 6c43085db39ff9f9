using System.Globalization;

namespace Orvane.Rules;

public partial class QV_Nation
{
    /// <summary>Contains only what may change during a war. Everything else comes from the scenario.</summary>
    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        writeModificators(record);
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        bool isLaidOver = alreadyLoaded;
        if (!base.fromDictionary(dictionary))
            return false;

        alias = text("alias", alias);
        introMainImage = text("introMainImage", introMainImage);
        tag = text("tag", tag);
        flagTexture = text("flagTexture", flagTexture);
        mapFlagTexture = text("mapFlagTexture", mapFlagTexture);
        filterButtonTexture = text("filterButtonTexture", filterButtonTexture);
        unitBackGroundColorIcon = text("unitBackGroundColorIcon", unitBackGroundColorIcon);
        stackQuantityBackground = text("stackCounterBackgTexture", stackQuantityBackground);
        cardBackImage = text("cardBackImage", cardBackImage);
        cardFrontImage = text("cardFrontImage", cardFrontImage);
        treasuryAlias = text("treasuryAlias", treasuryAlias);
        treasuryIcon = text("treasuryIcon", treasuryIcon);
        victoryPointsIcon = text("victoryPointsIcon", victoryPointsIcon);
        hiddenUnitsTexture = text("hiddenUnitsTexture", hiddenUnitsTexture);

        if (ParserUtil.has(dictionary, "capitalRegion"))
            capital = new QV_Region(reference("capitalRegion"));
        if (ParserUtil.has(dictionary, "mainPort"))
            mainPort = new QV_Structure(reference("mainPort"));
        if (ParserUtil.has(dictionary, "mainAirport"))
            mainAirport = new QV_Structure(reference("mainAirport"));

        isRandom = ParserUtil.getBooleanFromDict(dictionary, "isRandom", isRandom);
        hasRadar = ParserUtil.getBooleanFromDict(dictionary, "hasRadar", hasRadar);
        preferedDomain = ParserUtil.getEnumFromDict(dictionary, "preferedDomain", preferedDomain);
        nationColor = colour("nationColor", nationColor);
        nationDarkColor = colour("nationDarkColor", nationDarkColor);
        nationTextColor = colour("nationTextColor", nationTextColor);

        readModificators(dictionary!, isLaidOver);

        initialRegionCount = ParserUtil.getInt32FromDict(dictionary, "initialRegionCount", initialRegionCount);
        navalManeuverModifier = ParserUtil.getInt32FromDict(dictionary, "navalManeuverModifier", navalManeuverModifier);
        predilectionTheaters = ParserUtil.getStringListFromDict(dictionary, "predilectionTheaters", predilectionTheaters);

        // A side without a name is called by this name of its main nation. Scenarios may give the nation only a "name".
        nameM = text("nameM", text("name", nameM));
        nameF = text("nameF", nameF);
        nameAdjM = text("nameAdjM", nameAdjM);
        nameAdjF = text("nameAdjF", nameAdjF);
        description = text("description", description);
        introDescription = text("introDescription", introDescription);
        hymns = ParserUtil.getStringListFromDict(dictionary, "hymns", null);
        return true;

        string text(string key, string known) => ParserUtil.getStringFromDict(dictionary, key, known);
        Guid reference(string key) => ParserUtil.getGuidFromDict(dictionary, key, Guid.Empty);
        Colour colour(string key, Colour known) => colourFrom(ParserUtil.getStringFromDict(dictionary, key, "")) ?? known;
    }

    /// <summary>Reads HTML notation without the "#": RGB, RGBA, RRGGBB or RRGGBBAA. Null when it is not valid.</summary>
    static Colour? colourFrom(string digits)
    {
        if (digits.Length is 3 or 4)
            digits = string.Concat(digits.Select(digit => new string(digit, 2)));
        if (digits.Length == 6)
            digits += "FF";
        const NumberStyles hex = NumberStyles.AllowHexSpecifier;
        if (digits.Length != 8 || !uint.TryParse(digits, hex, CultureInfo.InvariantCulture, out uint rgba))
            return null;
        return new Colour((rgba >> 24) / 255f, (rgba >> 16 & 255) / 255f, (rgba >> 8 & 255) / 255f, (rgba & 255) / 255f);
    }

    public void updateIdModels(ScenarioController? sc)
    {
        if (sc == null)
            return;
        capital = sc.regions.registered(capital);
        if (mainPort != null)
            mainPort = sc.structures[mainPort.id] is { isPort: true } port ? port : null;
        if (mainAirport != null)
            mainAirport = sc.structures[mainAirport.id] is { isAirport: true } airport ? airport : null;
    }
}
