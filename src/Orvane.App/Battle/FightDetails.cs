namespace Orvane.App;

/// <summary>Shows the terrain of a fight that the player may start, and the units on both sides, as
/// far as the player may know them.</summary>
sealed class FightDetails : Column
{
    const int columns = 5,
        fewRows = 2;

    public FightDetails(QV_Region region, bool isSiege, GameScene game)
    {
        stretch = Stretch.Both;
        var sc = game.sc;
        var (own, enemy) = forces(region, isSiege, sc);
        var way = region.connectionWith(own.withoutMainMoveDomain(DomainType.Air).lastMovementPathPreLastItem());
        // If there is a garrison or a hidden unit, the player does not see all enemies. So the enemy leader is not named.
        bool seesAll = !isSiege && !region.unitsEnemy(sc.players.current?.nationSide, false).hasHiddenUnit();
        var led = isSiege ? DomainType.All : region.domain;
        var forcesList = new Column { stretch = Stretch.Width, gap = 14 };
        forcesList.add(
            army(
                own,
                isSiege ? "Fights_Besieges" : "Fights_Attacks",
                sc.nationSides.sideFor(own),
                commander(own, led, seesAll: true),
                isOwn: true
            )
        );
        // Transported units die if their ship sinks, so they are listed before the battle.
        if (own.transportedUnits() is { isEmpty: false } aboard)
            forcesList.add(note(L.str("Stack_OnBoard", string.Join(", ", aboard.Select(unit => L.str(unit.name))))));
        forcesList.add(new ThinLine());
        forcesList.add(
            army(
                enemy,
                isSiege ? "Fights_HoldsOut" : "Fights_Defends",
                sideOf(enemy, sc, region, isSiege),
                isSiege ? L.str("Fights_GarrisonUnknown") : commander(enemy, led, seesAll),
                isOwn: false
            )
        );
        children.Add([
            new Label(L.str(isSiege ? region.structure!.name : region.name)) { font = Cuts.title.sized(29), overflow = Overflow.Shrink },
            new Label(
                isSiege ? L.str("Fights_SiegeIn", L.str(region.name))
                : region.domain == DomainType.Sea ? L.str("BattleType_Naval")
                : L.str("BattleType_Ground")
            )
            {
                font = Cuts.caption,
                color = Palette.secondary,
            },
            new Space(12),
            isSiege
                ? FightPlace.picture(region.structure!, sideOf(enemy, sc, region, isSiege))
                : FightPlace.picture(region.terrain, way?.naturalType ?? NaturalType.None),
            new Space(10),
        ]);
        foreach (var line in FightPlace.words(region.terrain, isSiege ? null : way))
            add(line);
        if (!isSiege)
            children.Add([
                note(own.mainMoveDomain == DomainType.Air ? "" : BattleWords.advantage(region, way, own, enemy, sc)),
                note(BattleWords.wounded(own, region)),
                note(BattleWords.prize(BattlePrize.of(region, own, enemy, sc))),
                note(BattleWords.fortressGuns(enemy, sc)),
                note(region.domain == DomainType.Land ? BattleWords.aircraftInside(region, sc.players.current?.nationSide) : ""),
                note(own.mainMoveDomain == DomainType.Air ? L.str("Battle_AircraftAlone") : ""),
            ]);
        children.Add([new Space(8), new ThinLine(), new Space(14), new ScrollView(forcesList) { stretch = Stretch.Both }]);
    }

    static Label note(string text) =>
        new(text)
        {
            font = Cuts.note,
            wrap = true,
            visible = text != "",
        };

    /// <summary>Returns the player's units that will fight in the region, and the enemies that the player can see there. Hidden enemies,
    /// garrisons of fortresses and enemies aboard ships are left out, and so are bombers that will drop their bombs after the battle.</summary>
    public static (QV_UnitStack own, QV_UnitStack enemy) forces(QV_Region region, bool isSiege, ScenarioController sc)
    {
        var side = sc.players.current?.nationSide;
        var own = region.unitsAllied(side, false);
        if (isSiege)
            return (own, new());
        // Aircraft that have returned to a town in this turn take part in the battle as well.
        var battle = BattleController.toForesee(sc, own, region.unitsEnemy(side, false).withoutHidden(), region);
        var unseen = battle.defender.units.transportedUnits();
        if (region.structure is { isFortification: true } town && side?.contains(town.nation) != true)
            unseen.addUnit(town.toStack);
        return (battle.attacker.units, battle.defender.units.without(unseen));
    }

    public static QV_NationSide? sideOf(QV_UnitStack units, ScenarioController sc, QV_Region region, bool isSiege) =>
        isSiege ? sc.nationSides.sideFor(region.structure!.nation) : sc.nationSides.sideFor(units);

    /// <summary>Returns the name of the leader who will command the units. He must fit the domain of the fight: a general aboard a
    /// transport does not lead a fleet. If there is none, returns a general name, or an empty text if the player does not see all
    /// units.</summary>
    static string commander(QV_UnitStack units, DomainType domain, bool seesAll) =>
        units.leader(withoutIgnoredForBattle: true, domain: domain) is { } leader ? L.str(leader.name)
        : seesAll ? L.str("Battle_Generic_Leader_Name")
        : "";

    static Node army(QV_UnitStack units, string text, QV_NationSide? side, string commander, bool isOwn)
    {
        var men = units.withoutCategory(UnitCategoryType.Leader);
        // The units of a large army are drawn smaller and closer together, so that the player can also see the enemy's units further down.
        bool isLarge = men.count > fewRows * columns;
        return new Column
        {
            stretch = Stretch.Width,
            gap = 12,
            children =
            {
                new Row
                {
                    gap = 13,
                    children =
                    {
                        new FlagFace(SideLooks.of(side)) { size = new(45, 30) },
                        new Column
                        {
                            gap = -3,
                            children =
                            {
                                new Label(Sums.begun(L.str(text, L.phraseOf(side)))) { font = Cuts.row },
                                new Label(commander) { font = Cuts.caption, color = Palette.secondary },
                            },
                        },
                    },
                },
                // The gaps are chosen so that five units fit beside the scroll bar, or six smaller ones.
                new UnitRanks(men, isLarge ? columns + 1 : columns, apart: isLarge ? 7 : 9, part: isLarge ? .82f : 1, showsLoad: isOwn),
            },
        };
    }
}
