namespace Orvane.App;

/// <summary>The screen of a battle: the units of both sides, their modifiers, and every die with its odds. The rules fight the battle. The
/// screen shows each step, animates the dice that the rules have rolled, and asks the player to decide.</summary>
sealed partial class GUIBattle : GUIScene
{
    const float rim = 16,
        middle = 46,
        leastPanel = 300;

    readonly BattleController battle;
    readonly BattlePace pace;
    readonly FightHeader header;
    readonly BothSides<BattleLines> lines = new();
    readonly BothSides<GUIBattleHUDPlayer> sides = new();
    readonly BothSides<FallenPanel> fallen = new();
    readonly GUIBattleRoundTitle roundTitle;
    readonly GUIBattleDiceButton diceButton = new() { anchor = Anchor.bottom, margin = rim };
    readonly GUIBattleLogViewer logView = new() { anchor = Anchor.bottomLeft, margin = rim };
    readonly PlayedCards cards;
    readonly CardWindow cardWindow = new(L.str("Battle_DropCard"));

    public GUIBattle(GameScene game)
        : base(game)
    {
        battle = ((ZUN_PhaseBattle)sc.phases.current).battleCtlr!;
        aboard = [.. battle.attacker.units.transportedUnits(), .. battle.defender.units.transportedUnits()];
        pace = new(this);
        roundTitle = new(pace)
        {
            // The titles of the steps are shown in front of the units, but behind the hand of cards.
            anchor = Anchor.top,
            position = new(0, 558),
            order = 60,
        };
        string place = L.str(battle.region?.name);
        header = new(
            L.str("Battle_HUD_Title", place),
            battle.attacker.nationSide,
            cameFrom is { Length: > 0 } from ? L.str("Battle_AttacksFrom", from) : L.str("Battle_Attacks", place),
            battle.defender.nationSide,
            L.str("Battle_Defends", place)
        );
        cardWindow.sound = game.signal;
        cardWindow.place.size = new(118, 130);
        cardWindow.changed = () =>
        {
            cardWindow.place.visible = cardWindow.isOpen;
            makeRoomBelow();
        };
        cardWindow.place.visible = false;
        cards = new(cardWindow.place) { anchor = Anchor.bottomRight, margin = rim };
        children.Add([.. field(), header, diceButton, logView, cards, roundTitle]);
        foreach (var role in bothRoles)
            build(role);
        // The button that ends the playing of cards is in the head of the panel with the played cards, so that it does not cover the lost
        // units above that panel.
        cardWindow.done.look = GameTheme.mainButton with { height = 36, padding = (8, 0), font = Cuts.row.sized(19) };
        (cardWindow.done.anchor, cardWindow.done.margin) = (Anchor.bottomRight, new(0, 0, rim + 20, 174));
        cardWindow.hand.order = 70;
        children.Add([cardWindow.done, cardWindow.hand]);
        // Cards that were played in earlier phases may still have an effect, so they are shown too.
        foreach (var card in sc.cards.activeCards)
            if (card.side == battle.attacker.nationSide || card.side == battle.defender.nationSide)
                cards.add(card);
        tellRound();
    }

    static BattleRole[] bothRoles => [BattleRole.Attacker, BattleRole.Defender];

    public override bool isPhaseScene => true;

    /// <summary>Returns the background of the battlefield: the terrain, and a river or coast that the attackers cross. A click on it ends
    /// the current pause.</summary>
    IEnumerable<Node> field()
    {
        string?[] pictures =
        [
            AM.pictureFile(PathGameData.terrainBattleImage(battle.terrain?.battleBackgroundImage)),
            AM.pictureFile(crossing),
        ];
        yield return new Node
        {
            stretch = Stretch.Both,
            surface = new Flat(Palette.plain),
            clicked = hurry,
            children = { pictures.OfType<string>().Select(picture) },
        };
    }

    /// <summary>The names of the regions from which the attackers have come, separated by commas.</summary>
    string cameFrom =>
        string.Join(
            ", ",
            battle
                .attacker.units.withoutMainMoveDomain(DomainType.Air)
                .Select(unit => new QV_UnitStack(unit).lastMovementPathPreLastItem())
                .Where(from => battle.region?.connectionWith(from) != null)
                .Distinct()
                .Select(L.nameOf)
        );

    string crossing => battle.regionConnection is { } way ? PathGameData.connectionNaturalImage(way.naturalType) : "";

    static Image picture(string file) =>
        new(file)
        {
            stretch = Stretch.Both,
            fit = Fit.Cover,
            touchable = false,
        };

    void build(BattleRole role)
    {
        bool attacks = role == BattleRole.Attacker;
        var edge = attacks ? Anchor.topLeft : Anchor.topRight;
        lines[role] = new(battle, role)
        {
            anchor = Anchor.top,
            origin = attacks ? Anchor.topRight : Anchor.topLeft,
            pivot = attacks ? Anchor.topRight : Anchor.topLeft,
            position = new(attacks ? -middle : middle, 140),
            infoWanted = game.showInfo,
        };
        sides[role] = new(battle, role) { anchor = edge, margin = new(rim, 112, rim, 0) };
        fallen[role] = new() { anchor = edge, margin = new(rim, 485, rim, 0) };
        children.Add([lines[role], sides[role], fallen[role]]);
    }

    // The width that the dice or the hand of cards take at the lower edge of the screen: `between` now, and `betweenSoon` at the end of the
    // animation.
    float between = GUIBattleDiceButton.wide,
        betweenSoon = GUIBattleDiceButton.wide;
    Tween? giving;

    /// <summary>Makes the panels at the left and right edge narrower when the hand of cards opens between them, and wider again when it
    /// closes.</summary>
    void makeRoomBelow()
    {
        const float leastHand = 840;
        float wanted = cardWindow.isOpen ? MathF.Max(leastHand, cardWindow.hand.wanted) : GUIBattleDiceButton.wide;
        if (wanted == betweenSoon)
            return;
        betweenSoon = wanted;
        giving?.stop();
        giving = play(Tween.number(between, wanted, .2f, give, owner: this));

        void give(float now)
        {
            between = now;
            relayout();
        }
    }

    float panelBeside(float between, float width) =>
        MathF.Max(leastPanel, MathF.Min(GUIBattleLogViewer.wide, (width - between) / 2 - 2 * rim));

    /// <summary>In a narrow window, makes the lines of units and the panels smaller.</summary>
    protected override void arrangeContent(Rect room)
    {
        float beside = (room.width / 2 - middle - 311) / BattleLines.wide;
        logView.width = cards.width = panelBeside(between, room.width);
        cardWindow.hand.room = room.width - 2 * (panelBeside(betweenSoon, room.width) + 3 * rim);
        // The button that ends the playing of cards must fit beside the title of its panel.
        cardWindow.done.width = MathF.Min(300, cards.width - 164);
        cardWindow.isNarrow = cardWindow.done.width < 160;
        foreach (var line in lines.all)
            line.part = Math.Clamp(beside, .4f, 1);
        base.arrangeContent(room);
    }

    protected override void loaded()
    {
        base.loaded();
        // While the parts of the screen were created, they read the strengths without the modifiers of the first round.
        update();
        pace.isQuick = isHurried;
        if (battle.domain is DomainType.Land or DomainType.Sea)
            game.keepPace(battle.domain == DomainType.Land ? SharedData.battleSpeedLand : SharedData.battleSpeedSea);
    }

    // Whether the battle is shown quickly, because the player has switched off the animations for the side whose turn it is.
    bool isHurried => sc.isLocalHuman(sc.players.current) ? !sc.userProfile.enableAnimations : !sc.userProfile.enableAIAnimations;

    public override bool stepBack() => cardWindow.putBack() || base.stepBack();

    // Arrow keys move the focus to buttons and cards only while the player is asked something. At other times they would move it to the
    // log, although the player wants to choose the next unit.
    public override bool takesArrows => base.takesArrows && (diceButton.isAsking || cardWindow.isOpen || choosing != null);

    protected override bool onKey(KeyPress press)
    {
        // A player who chooses several losses with the keyboard may press an arrow key before the next question has appeared. The key then
        // ends the pause, so that the question appears at once.
        isLed = press.key is Keys.Up or Keys.Down or Keys.Left or Keys.Right && !takesArrows;
        if (isLed)
            pace.hurry();
        if (diceButton.isAsking || cardWindow.isOpen || press is not { key: Keys.Enter or Keys.Space, isPlain: true, repeated: false })
            return base.onKey(press);
        hurry();
        return true;
    }

    /// <summary>Ends the current pause. If dice are being rolled, the remaining ones of this step are rolled quickly.</summary>
    void hurry()
    {
        pace.hurry();
        pace.isQuick |= isShooting;
    }

    void tellRound()
    {
        // In a battle at sea the attackers have crossed no river or coast, so the header shows none.
        var way = battle.domain == DomainType.Sea ? NaturalType.None : battle.regionConnection?.naturalType ?? NaturalType.None;
        header.tell(
            battle.round == 0
                ? L.str(battle.domain == DomainType.Sea ? "Battle_FleetsMeet" : "Battle_Begins")
                : L.str("Battle_RoundOf", battle.round, Math.Max(battle.round, battle.maxRound)),
            StateIcons.of(way),
            way == NaturalType.None ? "" : L.str("Battle_Crossing", L.str(LocalTypes.naturalTypeLocaString(way)))
        );
    }

    void log(string text, int? die = null, string icon = "", bool isFaint = false, BattleRole of = BattleRole.None) =>
        logView.log(text, die, icon, isFaint, of == BattleRole.None ? null : battle[of].nationSide);

    string nameOf(BattleRole role) => L.phraseOf(battle[role].nationSide);

    static string nameOf(QV_Unit unit) => L.str(unit.shortName is { Length: > 0 } name ? name : unit.name);
}
