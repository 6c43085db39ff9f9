namespace Orvane.Rules;

public partial class QV_Structure
{
    /// <summary>Contains only what can change during the game. All the rest is in the scenario's
    /// file, which is read before the save.</summary>
    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["unitsId"] = stacks.toStringList();
        if (nation != null)
            record["nationId"] = nation.id.ToString();
        if (pHasSiege)
            record["hasSiege"] = true;
        if (hasBlockade)
            record["hasBlockade"] = true;
        conquestResourcesTension.write(record, "sideGains");
        lossResourcesTension.write(record, "sideLosses");
        writeModificators(record);
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        bool isOverlay = alreadyLoaded;
        if (dictionary == null || !base.fromDictionary(dictionary))
            return false;

        nation = new QV_Nation(ParserUtil.getGuidFromDict(dictionary, "nationId", Guid.Empty));
        shortName = ParserUtil.getStringFromDict(dictionary, "shortName", shortName);
        description = ParserUtil.getStringFromDict(dictionary, "description", description);
        stamp = MapPictures.read(dictionary, "stamp", stamp);
        cityIcon = MapPictures.read(dictionary, "cityIcon", cityIcon);
        mainBackgroundBorderImage = MapPictures.read(dictionary, "mainBackgroundBorderImage", mainBackgroundBorderImage);
        mainBackgroundImage = MapPictures.read(dictionary, "mainBackgroundImage", mainBackgroundImage);
        isPort = flag("isPort", isPort);
        isAirport = flag("isAirport", isAirport);
        isTradingPost = flag("isTradingPost", isTradingPost);
        isFortification = flag("isFortification", isFortification);
        // If a save contains no entry for a siege or blockade, there is none, even if the scenario begins with one.
        pHasSiege = flag("hasSiege", pHasSiege && !isOverlay);
        pHasBlockade = flag("hasBlockade", pHasBlockade && !isOverlay);
        pProduction = resources("commonProductionIncome", "commonProductionVP", pProduction);
        losing = resources("commonLosingIncome", "commonLosingVP", losing);
        won = resources("wonIncome", "wonVP", won);
        baseSurrenderValue = number("maxDefensePoints", baseSurrenderValue);
        price = number("structurePrice", price);
        structureSize = ParserUtil.getEnumFromDict(dictionary, "citySize", structureSize);
        if (ParserUtil.find(dictionary, "unitsId", out object? units))
        {
            stacks.resetUnits();
            stacks.fromStringList(units as List<object?>);
        }
        conquestResourcesTension = conquestResourcesTension.read(dictionary, "sideGains", SideResourcesTensionType.Structure);
        lossResourcesTension = lossResourcesTension.read(dictionary, "sideLosses", SideResourcesTensionType.Structure);
        endGameResourcesTension = endGameResourcesTension.readEndGame(dictionary, SideResourcesTensionType.Structure);
        readModificators(dictionary, isOverlay);
        return true;

        bool flag(string key, bool current) => ParserUtil.getBooleanFromDict(dictionary, key, current);
        int number(string key, int current) => ParserUtil.getInt32FromDict(dictionary, key, current);
        BasicResources resources(string income, string points, BasicResources? current) =>
            new(number(income, current?.income ?? 0), number(points, current?.victoryPoints ?? 0));
    }

    /// <param name="region">The region that contains the structure. The region does not know its owner yet, so the owner is looked up by
    /// id.</param>
    internal void updateIdModels(ScenarioController sc, QV_Region? region)
    {
        stacks.updateIdModels(sc);
        foreach (var unit in toStack)
            if (suits(unit))
                enter(unit);
            else
                stacks.removeStack(new QV_UnitStack(unit));
        if (!sc.isResuming)
            stacks.fusion();

        nation = owner(nation) ?? owner(region?.nation) ?? (region?.nationSide is { } side ? sc.nationSides[side.id]?.mainNation : null);
        conquestResourcesTension.updateIdModels(sc);
        lossResourcesTension.updateIdModels(sc);
        endGameResourcesTension.updateIdModels(sc);

        QV_Nation? owner(QV_Nation? placeholder) => placeholder == null ? null : sc.nationSides.nationFor(placeholder.id);
    }
}
