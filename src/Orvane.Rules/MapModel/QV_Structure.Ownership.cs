namespace Orvane.Rules;

public partial class QV_Structure
{
    public List<SideResourcesTension>? conquestResourcesTension { get; set; }
    public List<SideResourcesTension>? lossResourcesTension { get; set; }
    public List<SideResourcesTension>? endGameResourcesTension { get; set; }

    public bool hasConquestResources(bool toApply) => conquestResourcesTension.hasEntry(toApply);

    public bool hasLossResources(bool toApply) => lossResourcesTension.hasEntry(toApply);

    public bool hasEndGameResources(bool toApply) => endGameResourcesTension.hasEntry(toApply);

    public SideResourcesTension conquestResources(QV_NationSide? side, bool toApply) => conquestResourcesTension.entryFor(side, toApply);

    public SideResourcesTension lossResources(QV_NationSide? side, bool toApply) => lossResourcesTension.entryFor(side, toApply);

    public SideResourcesTension endGameResources(QV_NationSide? side, bool toApply) => endGameResourcesTension.entryFor(side, toApply);

    public int conquestVP(QV_NationSide? side, bool toApply) => conquestResources(side, toApply).vpChange;

    public int conquestTreasury(QV_NationSide? side, bool toApply) => conquestResources(side, toApply).goldChange;

    public int conquestTension(QV_NationSide? side, bool toApply) => conquestResources(side, toApply).tiChange;

    /// <summary>Whether a side wins or loses anything with the structure, or with the units inside.</summary>
    public bool isStrategic =>
        hasConquestResources(true)
        || hasLossResources(true)
        || hasEndGameResources(true)
        || toStack is { hasVPValue: true } or { hasTreasuryValue: true };

    /// <summary>What the sides would win and lose if the structure went to another side. Changes nothing.</summary>
    public List<SideResourcesTension> simulateChangeNationality(QV_NationSide? previousSide, QV_NationSide? newSide) =>
        previousSide == null || newSide == null || previousSide == newSide
            ? []
            : [.. lossResourcesTension.pendingFor(previousSide), .. conquestResourcesTension.pendingFor(newSide)];

    /// <summary>Gives the structure to another side. Returns what the sides win and lose by that, which
    /// the caller must credit to them.</summary>
    public List<SideResourcesTension> changeNationality(
        ScenarioController sc,
        QV_Nation? nation,
        QV_NationSide? previousSide,
        QV_NationSide? newSide,
        bool killUnits
    )
    {
        if (newSide == null || previousSide == newSide)
            return [];

        this.nation = newSide.contains(nation) ? nation : newSide.mainNation;
        removeModificators(ModificatorEffectType.StructureNoSiege, force: true);
        removeModificators(ModificatorEffectType.StructureSiegeModifier, force: true);
        if (killUnits)
            this.killUnits(sc);

        List<SideResourcesTension> gains =
            previousSide == null
                ? []
                :
                [
                    .. lossResourcesTension.apply(previousSide, onlyFirst: false),
                    .. conquestResourcesTension.apply(newSide, onlyFirst: false),
                ];
        sc.statistics.setWitnesses(sc.currentTurn, sc.players.current, id, sc.witnesses(sc.regions.withStructure(this)));
        sc.table.tell(new StructureTaken(this, previousSide, newSide, gains));
        return gains;
    }
}
