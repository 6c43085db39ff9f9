namespace Orvane.App;

// The panels of the siege screen: the background, the besiegers, the garrison, the cards, and the list of modifiers.
partial class GUIPhaseSiege
{
    /// <summary>Returns the number of units. Leaders are not counted, because the reports do not count them either.</summary>
    static int menOf(QV_UnitStack units) => units.withoutCategory(UnitCategoryType.Leader).count;

    static string counted(string key, int count) =>
        L.str(
            count switch
            {
                0 when key == "Siege_HoldsOut" => "Siege_HoldsOut_None",
                1 => key + "_One",
                _ => key,
            },
            count
        );

    Node ground() =>
        new()
        {
            stretch = Stretch.Both,
            surface = new Flat(Palette.plain),
            clicked = pace.hurry,
            children =
            {
                picture(PathGameData.terrainBattleImage(siege.region?.terrain?.battleBackgroundImage)),
                picture(siege.structure!.isFortification ? PathGameData.siegeBattleImage : PathGameData.siegeTownImage),
            },
        };

    static Image picture(string file) =>
        new(AM.pictureFile(file) ?? "")
        {
            stretch = Stretch.Both,
            fit = Fit.Cover,
            touchable = false,
        };

    static Node panel(string heading, float height, params ReadOnlySpan<Node> content)
    {
        var column = new Column
        {
            stretch = Stretch.Both,
            gap = 10,
            children =
            {
                new Label(heading) { font = Cuts.heading, overflow = Overflow.Shrink },
            },
        };
        foreach (var part in content)
            column.add(part);
        return new()
        {
            size = new(side, height),
            surface = GameTheme.panel,
            padding = new(20, 12, 20, 16),
            children = { column },
        };
    }

    /// <summary>Returns the panel with the besieging units. Up to two leaders who are good at sieges come first, support units
    /// last.</summary>
    Node outside()
    {
        const int few = 8;
        var leaders = siege.attackerSiegeLeaders.firstUnits(2);
        QV_Unit[] fighting = [.. leaders, .. siege.attackerCombatUnits];
        bool areFew = fighting.Length + siege.attackerSupportUnits.count <= few;
        var list = new Column
        {
            gap = 10,
            // Leaves room above the first row of units, because small marks stick out over their upper edge.
            padding = new(0, 6, 0, 0),
            stretch = Stretch.Width,
            children = { ranks(fighting) },
        };
        if (!siege.attackerSupportUnits.isEmpty)
            list.children.Add([
                new Label(L.str("Battle_SupportLine")) { font = Cuts.caption, color = Palette.secondary },
                ranks(siege.attackerSupportUnits),
            ]);
        var node = panel(L.str("Siege_Outside"), upper, new ScrollView(list) { stretch = Stretch.Both });
        node.margin = new(rim, top, 0, 0);
        return node;

        // Arranges units in rows of four, or in rows of five smaller ones if there are many.
        UnitRanks ranks(IEnumerable<QV_Unit> units) => areFew ? new(units, 4, 7, 1.2f) : new(units, 5, 3);
    }

    Node inside()
    {
        var garrison = siege.defenderCombatUnits;
        var commander = siege.defenders.leader(false, false, true, DomainType.All);
        var counter = new UnitFace(UnitForm.Counter);
        var shown = new QV_UnitStack(garrison);
        if (commander != null)
            shown.addUnit(commander);
        counter.show(shown);
        var node = panel(
            L.str("Siege_Inside"),
            upper,
            FightPlace.picture(siege.structure!, defender, 128),
            new Row
            {
                gap = 18,
                visible = !shown.isEmpty,
                margin = new(4, 10, 0, 0),
                children =
                {
                    counter,
                    new Column
                    {
                        gap = -2,
                        children =
                        {
                            new Label(commander == null ? L.str("Siege_Garrison") : L.str(commander.name)) { font = Cuts.row },
                            new Label(L.str("Siege_UnitsSteps", menOf(siege.defenders), ZUN_PhaseSiege.crowding(siege.defenders).steps))
                            {
                                font = Cuts.caption,
                                color = Palette.secondary,
                            },
                        },
                    },
                },
            }
        );
        (node.anchor, node.margin) = (Anchor.topRight, new(0, top, rim, 0));
        return node;
    }

    Row sum() =>
        new()
        {
            stretch = Stretch.Width,
            margin = new(side + 2 * rim, top, side + 2 * rim, 0),
            height = upper,
            surface = GameTheme.panel,
            padding = new(23, 16, 23, 16),
            gap = 24,
            children =
            {
                allReasons,
                new Node
                {
                    width = 1,
                    stretch = Stretch.Height,
                    surface = new Flat(Palette.keyline),
                },
                new Column { stretch = Stretch.Both, children = { title, text, new Space(), dice, new Space() } },
            },
        };

    Node cardsOf(BattleRole role, QV_NationSide? of, float height)
    {
        bool attacks = role == BattleRole.Attacker;
        cards[role] = new Column
        {
            stretch = Stretch.Width,
            gap = 10,
            children =
            {
                new Label(L.str("Battle_NoCards")) { color = Palette.secondary, wrap = true },
            },
        };
        var node = panel(L.str("Siege_Cards", L.nameOf(of)), height, new ScrollView(cards[role]) { stretch = Stretch.Both });
        (node.anchor, node.margin) = (attacks ? Anchor.topLeft : Anchor.topRight, new(rim, top + upper + rim, rim, 0));
        cardWindow.place.widenTo(node);
        return node;
    }

    /// <summary>Lists all modifiers of the siege with their values. The fortress surrenders if the die is not higher than their
    /// sum.</summary>
    void update()
    {
        reasons.children.clear();
        reason(L.str("Siege_Walls"), siege.baseSurrenderValue, isBase: true);
        if (siege.terrainModificator != 0)
            reason(L.str("General_Terrain"), siege.terrainModificator);
        foreach (var one in siege.getModificators().list)
            if (one.valueAsInt() != 0)
                reason(GUIBattleHUDPlayer.causeOf(one), one.valueAsInt());
        int level = siege.surrenderValue,
            last = Math.Clamp(level, -1, 9);
        surrenderLevel.text = Sums.plain(level);
        title.text = level < 0 ? L.str("SiegePanel_Failed") : L.str(last == 0 ? "Siege_SurrendersOnZero" : "Siege_SurrendersUpTo", last);
        text.text = L.str(
            "Siege_Chances",
            siege.baseSurrenderValue,
            Sums.added(siege.terrainModificator + siege.totalSurrenderModificators),
            last + 1
        );
        odds.show([
            new(L.str("Siege_Face_Surrenders"), last, DieOdds.Outcome.good),
            new(L.str("Siege_Face_HoldsOut"), 9, DieOdds.Outcome.bad),
        ]);
    }

    void reason(string text, int value, bool isBase = false) =>
        reasons.add(
            new Row
            {
                stretch = Stretch.Width,
                children =
                {
                    new Label(text)
                    {
                        font = Cuts.caption.sized(15.5f),
                        color = isBase ? null : Palette.secondary,
                        overflow = Overflow.Cut,
                        stretch = Stretch.Width,
                    },
                    new Label(isBase ? Sums.plain(value) : Sums.added(value))
                    {
                        font = sums,
                        color = isBase ? null : Palette.variationColor(value),
                    },
                },
            }
        );
}
