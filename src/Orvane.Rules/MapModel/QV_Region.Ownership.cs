namespace Orvane.Rules;

public partial class QV_Region
{
    /// <summary>The nation stored for this region, or else the main nation of the side that holds it.</summary>
    public QV_Nation? nation
    {
        get => pNation ?? nationSide?.mainNation;
        set => pNation = value;
    }

    public void setNation(QV_Nation? nation) => pNation = nation;

    public bool isAllied(QV_NationSide? side) => side != null && side.contains(this);

    public bool isEnemy(QV_NationSide? side) => !isAllied(side);

    public bool hasSameSide(QV_Nation? nation) =>
        nationSide != null ? nationSide.contains(nation) : nation != null && ReferenceEquals(this.nation, nation);

    public bool hasSameSide(QV_NationSide? side) => side != null && (nationSide != null ? nationSide == side : side.contains(nation));

    public bool hasSameSide(QV_Region? other) =>
        other != null && (other.nation is { } owner ? hasSameSide(owner) : hasSameSide(other.nationSide));

    public bool hasSameSide(QV_UnitStack? stack) => stack != null && hasSameSide(stack.nation);

    /// <summary>Gives the region to another side. Returns what the sides win and lose by that, which
    /// the caller must credit to them.</summary>
    public List<SideResourcesTension> changeNationality(
        ScenarioController sc,
        QV_NationSide? newSide,
        int year,
        bool includeStructure,
        QV_Nation? structureNation = null
    )
    {
        var previousSide = nationSide;
        if (newSide == null || newSide == previousSide)
            return [];

        nationSide = newSide;
        pNation = newSide.contains(originNation) ? originNation : null;

        List<SideResourcesTension> gains = [];
        if (structure is { } built && (includeStructure || !built.isFortification))
        {
            var holder = sc.nationSides.sideFor(built.nation);
            gains.AddRange(built.changeNationality(sc, structureNation ?? nation, holder, newSide, killUnits: true));
        }
        if (previousSide != null)
        {
            gains.AddRange(lossResourcesTension.apply(previousSide, onlyFirst: true));
            gains.AddRange(conquestResourcesTension.apply(newSide, onlyFirst: true));
        }
        yearConquest = year;
        updateNationFlag();
        sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc); // supply comes with the new owner, and may spread from here
        sc.statistics.setWitnesses(sc.currentTurn, sc.players.current, id, sc.witnesses(this));
        sc.table.tell(new RegionTaken(this, previousSide, newSide, gains));
        return gains;
    }

    /// <summary>What the sides would win and lose if the region went to another side. Changes nothing.</summary>
    public List<SideResourcesTension> simulateChangeNationality(NationSideController sides, QV_NationSide? newSide, bool includeStructure)
    {
        List<SideResourcesTension> gains = [];
        if (includeStructure && structure is { isFortification: false } built)
            gains.AddRange(built.simulateChangeNationality(sides.sideFor(built.nation), newSide));
        if (nationSide == null || nationSide == newSide)
            return gains;
        return [.. gains, .. lossResourcesTension.pendingFor(nationSide), .. conquestResourcesTension.pendingFor(newSide)];
    }

    /// <summary>The victory points that the side `side` would win if the region went to `newSide`.
    /// Negative when it would lose points.</summary>
    public int pointsOfChange(NationSideController sides, QV_NationSide? newSide, QV_NationSide side) =>
        simulateChangeNationality(sides, newSide, includeStructure: true)
            .Where(change => change.side == side)
            .Sum(change => change.vpChange);

    public bool hasConquestResources(bool toApply) => conquestResourcesTension.hasEntry(toApply);

    public bool hasLossResources(bool toApply) => lossResourcesTension.hasEntry(toApply);

    public bool hasEndGameResources(bool toApply) => endGameResourcesTension.hasEntry(toApply);

    public bool isStrategic => hasConquestResources(true) || hasLossResources(true) || hasEndGameResources(true);

    public SideResourcesTension conquestResources(QV_NationSide? side, bool toApply) => conquestResourcesTension.entryFor(side, toApply);

    public SideResourcesTension lossResources(QV_NationSide? side, bool toApply) => lossResourcesTension.entryFor(side, toApply);

    public SideResourcesTension endGameResources(QV_NationSide? side, bool toApply) => endGameResourcesTension.entryFor(side, toApply);

    public int baseIncome => resources?.income ?? 0;
    public int income => baseIncome + modificators.sumAsInt(ModificatorEffectType.RegionIncomeChange);
    public int victoryPoints => resources?.victoryPoints ?? 0;

    public void setResources(int income, int victoryPoints)
    {
        resources ??= new BasicResources();
        resources.income = income;
        resources.victoryPoints = victoryPoints;
    }

    public RegionAnchorNationFlag? nationFlag => anchors.firstAnchorType(RegionAnchorType.NationFlag) as RegionAnchorNationFlag;

    public void updateNationFlag()
    {
        string flag =
            nation is { } owner && owner.hasValidID() ? owner.mapFlagTexture
            : nationSide is { } side && side.hasValidID() ? side.mapFlag
            : "";
        foreach (var anchor in anchors.anchors)
            if (anchor is RegionAnchorNationFlag slot)
                slot.flag = flag;
    }
}
