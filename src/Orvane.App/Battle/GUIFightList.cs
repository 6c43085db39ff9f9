namespace Orvane.App;

/// <summary>Lists the battles or sieges that can be fought now. When the player clicks one in the list or on the map, its region is shown.
/// The fight begins only when the button or Return is pressed.</summary>
sealed class GUIFightList : GUIFights
{
    readonly bool isSieges;
    RegionToFight? question;
    TaskCompletionSource? decided;

    public GUIFightList(GameScene game)
        : base(game)
    {
        isSieges = sc.phases.current is ZUN_PhasePreSiege;
        next.clicked = fight;
    }

    public override Task? ask(Question question) => question is RegionToFight fight ? choose(fight) : null;

    async Task choose(RegionToFight question)
    {
        if (stage == null)
            return;
        this.question = question;
        decided = new(TaskCreationOptions.RunContinuationsAsynchronously);
        int count = question.regions.count;
        string title = isSieges
            ? count == 1
                ? "Fights_Siege"
                : "Fights_Sieges"
            : count == 1
                ? "Fights_Battle"
                : "Fights_Battles";
        tell(L.str(title, count), L.str("Fights_Choose"));
        foreach (var region in question.regions)
            rows.add(entryOf(region));
        rows.children[0].click();
        await decided.Task;
    }

    FightEntry entryOf(QV_Region region)
    {
        var (own, enemy) = FightDetails.forces(region, isSieges, sc);
        var other = FightDetails.sideOf(enemy, sc, region, isSieges);
        string versus = $"{L.phraseOf(sc.players.current?.nationSide)} {L.str("General_VS")} {L.phraseOf(other)}";
        return new(region, group, placeOf(region), Sums.begun(versus), counter(own), counter(enemy))
        {
            clicked = () => show(region),
            confirmed = fight,
        };
    }

    static Node counter(QV_UnitStack units)
    {
        var face = new UnitFace(UnitForm.Counter)
        {
            scale = new(.88f),
            touchable = false,
            visible = !units.isEmpty,
        };
        face.show(units);
        return face;
    }

    void show(QV_Region region)
    {
        show(region, new FightDetails(region, isSieges, game));
        next.ask(L.str(isSieges ? "Fights_BeginSiege" : "Fights_BeginBattle", placeOf(region)), true, isSieges ? "siege" : "battle");
    }

    void fight()
    {
        if (group.chosen is FightEntry row && question?.choose(row.region) == true)
            decided?.TrySetResult();
    }

    protected override void closed()
    {
        decided?.TrySetResult();
        base.closed();
    }

    string placeOf(QV_Region region) => L.str(isSieges ? region.structure!.name : region.name);
}
