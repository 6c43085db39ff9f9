namespace Orvane.App;

/// <summary>Shows the state of one side in a battle: its leader and morale, the modifiers of its shots, and the
/// damage that it still has to take.</summary>
sealed class GUIBattleHUDPlayer : Node
{
    static readonly Font names = new(20, FontWeight.Bold, FontWidth.Condensed),
        figures = new(38, FontWeight.ExtraBold, FontWidth.Condensed),
        causes = new(15.5f, FontWeight.SemiBold, FontWidth.SemiCondensed),
        sums = new(18.5f, FontWeight.Bold, FontWidth.Condensed);

    const float roomForModifiers = 94,
        usualLine = 26,
        leastLine = 15.5f;

    readonly BattleController battle;
    readonly BattleRole role;
    readonly LeaderPortrait portrait;
    readonly Label leaderName = new()
    {
        font = names,
        overflow = Overflow.Shrink,
        width = 148,
    };
    readonly Label morale = new() { font = figures };
    readonly Column modifiers = new() { stretch = Stretch.Width };
    readonly Label added = new() { font = sums },
        total = new() { font = sums.sized(22) };
    readonly DamageBox losses = new("dead", "Battle_StepsToLose"),
        panics = new("panic", "Battle_PanicsToTake");

    public GUIBattleHUDPlayer(BattleController battle, BattleRole role)
    {
        (this.battle, this.role) = (battle, role);
        size = new(284, 360);
        surface = GameTheme.panel;
        padding = 20;
        portrait = new(SideLooks.of(battle[role].nationSide)) { size = new(84, 91) };
        children.Add(
            new Column
            {
                stretch = Stretch.Both,
                children =
                {
                    new Row
                    {
                        gap = 13,
                        children =
                        {
                            portrait,
                            new Column
                            {
                                gap = 2,
                                children =
                                {
                                    leaderName,
                                    new Row
                                    {
                                        gap = 8,
                                        tip = L.str("Battle_Morale_Tip"),
                                        children =
                                        {
                                            Icons.image("morale", 24),
                                            morale,
                                            new Label(L.str(battle.domain == DomainType.Sea ? "Battle_FleetMorale" : "Battle_ArmyMorale"))
                                            {
                                                font = Cuts.caption,
                                                color = Palette.secondary,
                                                wrap = true,
                                                lineHeight = 1.15f,
                                                width = 70,
                                            },
                                        },
                                    },
                                },
                            },
                        },
                    },
                    new Space(8),
                    new ThinLine(),
                    new Space(6),
                    new ScrollView(modifiers) { stretch = Stretch.Both },
                    new ThinLine(),
                    new Row
                    {
                        stretch = Stretch.Width,
                        height = 34,
                        children = { added, new Space(), total },
                    },
                    new Space(2),
                    new Row
                    {
                        stretch = Stretch.Width,
                        gap = 8,
                        children = { losses, panics },
                    },
                },
            }
        );
        update();
    }

    /// <summary>Shows leader and morale. Call this after every change of the units or of card effects.</summary>
    public void update()
    {
        var leader = battle[role].lastLeader;
        leaderName.text = L.nameOf(leader);
        portrait.show(leader);
        portrait.hasFallen = leader is { isDead: true };
        int now = battle.unitMoral(role);
        (morale.text, morale.color) = (Sums.plain(now), now < 0 ? Palette.alarm : null);
    }

    public void setDamage(int panics, int losses)
    {
        this.panics.show(panics);
        this.losses.show(losses);
    }

    /// <summary>Lists all modifiers of the side's shots with their causes, and below them the sum that counts, which is limited to the
    /// range from -4 to 4.</summary>
    public void setBonusList(ModificatorList? bonus)
    {
        modifiers.children.clear();
        morale.tip = string.Join(
            '\n',
            (bonus?.list ?? [])
                .FindAll(one => LocalTypes.bonusEffectTypeForMoralFactor().Contains(one.effect) && one.valueAsInt() != 0)
                .Select(one => $"{causeOf(one)} {Sums.added(one.valueAsInt())}")
                .Prepend(L.str("Battle_Morale_Tip"))
        );
        int sum = 0;
        List<Modificator> listed = (bonus?.list ?? []).FindAll(one => LocalTypes.bonusEffectTypeForCombatFactor().Contains(one.effect));
        // If there are many modifiers, their rows are lower, so that most lists fit without scrolling.
        float high = Math.Clamp(roomForModifiers / Math.Max(1, listed.Count), leastLine, usualLine);
        foreach (var one in listed)
        {
            int value = one.valueAsInt();
            sum += value;
            modifiers.add(
                new Row
                {
                    stretch = Stretch.Width,
                    height = high,
                    tip = L.told(reasonFor(one.effect)),
                    children =
                    {
                        new Label(causeOf(one))
                        {
                            font = causes.sized(MathF.Min(causes.size, high - 3)),
                            color = Palette.secondary,
                            overflow = Overflow.Cut,
                            stretch = Stretch.Width,
                        },
                        new Label(Sums.added(value)) { font = sums.sized(MathF.Min(sums.size, high)) },
                    },
                }
            );
        }
        if (!modifiers.hasChildren)
            modifiers.add(new Label(L.str("Battle_Bonus_Value_Empty")) { font = causes, color = Palette.secondary });
        added.text = L.str(addedTo);
        added.tip = total.tip = hasAircraft ? L.str("Battle_Added_Aircraft") : null;
        int counted = ShotStrength.counted(sum);
        total.text = Sums.added(counted) + (counted == sum ? "" : $" <size=14>({L.str("General_Max")})</size>");
    }

    bool hasAircraft => battle[role].units.Any(unit => unit is { isCombat: true, mainMoveDomain: DomainType.Air });

    // The key of the text beside the sum of the modifiers. Only some of the modifiers count for aircraft, so their sum may be different. If
    // the side has aircraft, the text therefore names the units for which the sum counts.
    string addedTo =>
        !hasAircraft ? "Battle_Added"
        : battle.domain == DomainType.Sea ? "Battle_AddedAtSea"
        : "Battle_AddedOnLand";

    static string? reasonFor(ModificatorEffectType effect) =>
        effect switch
        {
            ModificatorEffectType.TacticalBonus => "Battle_Why_Leader",
            ModificatorEffectType.MoraleMalus => "Battle_Why_Morale",
            ModificatorEffectType.CavalryBonus
            or ModificatorEffectType.ArtilleryMalus
            or ModificatorEffectType.MissileBonus
            or ModificatorEffectType.HeavyMalus => "Battle_Why_Numbers",
            _ => null,
        };

    /// <summary>Returns the cause of a modifier: the name of the card that it comes from, or else the description from the rules.</summary>
    public static string causeOf(Modificator one) =>
        Sums.begun(
            L.str(GM.sc.cards.cardWithEffectId(one.originObjectId)?.name ?? (one.description is { Length: > 0 } text ? text : "Card"))
        );

    /// <summary>Shows how many losses or panics the side still has to take. The box is bright unless the number is 0.</summary>
    sealed class DamageBox : Column
    {
        static readonly ISurface calm = new Framed(Palette.well, Palette.edge, 1.5f),
            lit = new Framed(Palette.alarm, Palette.edge, 1.5f);

        readonly Label number = new("0") { font = figures.sized(34) };

        public DamageBox(string icon, string text)
        {
            stretch = Stretch.Width;
            height = 80;
            padding = (9, 2);
            surface = calm;
            color = Palette.secondary;
            children.Add([
                new Row { gap = 9, children = { Icons.image(icon, 26), number } },
                new Label(L.str(text)) { font = Cuts.caption.sized(15), overflow = Overflow.Shrink },
            ]);
        }

        public void show(int count)
        {
            if (number.text == $"{count}")
                return;
            number.text = $"{count}";
            (surface, color) = count > 0 ? (lit, Palette.ink) : (calm, Palette.secondary);
            number.scale = Vector2.One;
            number.punch(.35f, .25f, 1);
        }
    }
}
