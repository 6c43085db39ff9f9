namespace Orvane.App;

/// <summary>Shows the losses that a card has caused, one target after the other: first its strength points before the losses, then the die
/// and the strength points that are left. If the player has played the card, the player rolls the dice. For an opponent's card they roll by
/// themselves.</summary>
sealed class GUICardTargetWindow : Node
{
    const float pause = 1.5f;

    readonly GameScene game;
    readonly IReadOnlyList<CardLoss> losses;
    readonly bool isByHand;
    readonly List<LossRow> rows;
    readonly Label progress = new() { font = Cuts.note, color = Palette.secondary },
        aim =
            new()
            {
                font = Cuts.heading.sized(26),
                anchor = Anchor.top,
                overflow = Overflow.Shrink,
            };
    readonly DiceButton die = new(150);
    readonly DieOdds odds = new();
    readonly NextPhaseButton throwing,
        done;
    readonly ScrollView list;
    readonly TaskCompletionSource over = new(TaskCreationOptions.RunContinuationsAsynchronously);
    int hits;

    public GUICardTargetWindow(GameScene game, CardEffect? effect, IReadOnlyList<CardLoss> losses, bool isByHand)
    {
        (this.game, this.losses, this.isByHand) = (game, losses, isByHand);
        stretch = Stretch.Both;
        solid = false;
        rows = [.. losses.Select(loss => new LossRow(loss))];
        list = new(
            new Column
            {
                gap = 6,
                stretch = Stretch.Width,
                children = { rows },
            }
        )
        {
            stretch = Stretch.Width,
            maxHeight = 430,
        };
        throwing = new(L.str("CardsGUI_RollTheDie"), die.click)
        {
            activateOnReturnKey = true,
            icon = "dice",
            stretch = Stretch.Width,
            enabled = false,
            weight = 1.6f,
        };
        done = new(L.str("CardsGUI_Done"), () => over.TrySetResult())
        {
            allowAIAutoPass = true,
            activateOnReturnKey = true,
            icon = "",
            stretch = Stretch.Width,
            enabled = false,
        };
        bool hasDice = losses.Any(loss => loss.die >= 0);
        if (effect != null)
            odds.show(
                new(L.str("CardsGUI_Miss"), effect.targetRollMin - 1, DieOdds.Outcome.bad),
                new(L.str("CardsGUI_Hit"), effect.targetRollMax, DieOdds.Outcome.good),
                new(L.str("CardsGUI_Miss"), 9, DieOdds.Outcome.bad)
            );
        var targets = new Column
        {
            anchor = Anchor.topRight,
            margin = new(0, 76, 16, 0),
            width = 346,
            padding = new(20, 16, 20, 20),
            gap = 10,
            surface = GameTheme.panel,
            children =
            {
                new Label(L.str("CardsGUI_UnderFire")) { font = Cuts.heading },
                progress,
                list,
            },
        };
        children.Add(targets);
        if (hasDice)
            children.Add(
                new Column
                {
                    anchor = Anchor.bottom,
                    margin = new(0, 0, 0, 16),
                    size = new(496, 322),
                    padding = new(24, 18, 24, 20),
                    gap = 8,
                    surface = GameTheme.panel,
                    children =
                    {
                        aim,
                        new Row
                        {
                            anchor = Anchor.top,
                            gap = 22,
                            children = { die, odds },
                        },
                        new Space(),
                        new Row
                        {
                            stretch = Stretch.Width,
                            gap = 10,
                            children = { throwing, done },
                        },
                    },
                }
            );
        else
            targets.add(done);
    }

    /// <summary>Ends when the player has seen all losses and pressed the button, or when the card table is closed.</summary>
    public Task answer => over.Task;

    protected override void appeared() => play().unawaited();

    protected override void vanished(StageRoot stage) => over.TrySetResult();

    async Task play()
    {
        for (int i = 0; i < losses.Count && stage != null; i++)
        {
            var loss = losses[i];
            await point(i);
            if (loss.die >= 0)
                await roll(loss.die);
            else if (i > 0 && !await stage.clock.wait(pause, this))
                return;
            rows[i].reveal();
            if (loss.target.losses > 0)
                hits++;
            write(i);
            if (loss.die >= 0 && !isByHand && stage != null)
                await stage.clock.wait(pause, this);
        }
        throwing.enabled = false;
        done.enabled = true;
        done.glow(true);
    }

    async Task point(int place)
    {
        foreach (var row in rows)
            row.chosen = row == rows[place];
        list.reveal(rows[place], .2f);
        write(place);
        aim.text = L.str("CardsGUI_FireOn", losses[place].name);
        odds.rolled = die.value = null;
        if (game.map.regionViewFor(losses[place].target.region) is not { } view)
            return;
        VisualEffects.blink(game.map, view, Color.White, 1);
        if (!game.map.isCovered() && !game.map.isInView(view.position))
            await game.map.moveTo(view.position);
    }

    async Task roll(int value)
    {
        if (isByHand)
        {
            throwing.enabled = true;
            throwing.glow(true);
            await die.invite();
            throwing.enabled = false;
        }
        await die.roll(value, .2f);
        odds.rolled = value;
    }

    void write(int place) => progress.text = L.str("CardsGUI_TargetNumber", place + 1, losses.Count, hits);
}

/// <summary>The losses that a card has caused to one target, and the die that decided about them. The die is -1 if none was
/// rolled.</summary>
sealed record CardLoss(CardTarget target, int die)
{
    public string name =>
        target.units is [var only] ? L.str(only.unit.name) : L.str(target.region?.name ?? target.units.FirstOrDefault()?.unit.name ?? "");

    public static IEnumerable<CardLoss> of(CardEffectGUIFeedback feedback) =>
        feedback.targetObjects switch
        {
            List<CardUnitDamage> units => from one in units
            where one.target is { units.Count: > 0 }
            select new CardLoss(one.target!, one.diceValue),
            List<CardStackDamage> stacks => from one in stacks
            where one.target is { units.Count: > 0 }
            select new CardLoss(one.target!, one.diceValue),
            _ => [],
        };
}

/// <summary>A row with a target of the card and its strength points before the losses. `reveal` then shows what is left of them.</summary>
sealed class LossRow : Choice
{
    readonly CardLoss loss;
    readonly StepPips steps = new();
    readonly Label fate = new()
    {
        font = Cuts.caption,
        padding = (8, 3),
        visible = false,
    };
    readonly DieFace? die;

    public LossRow(CardLoss loss)
    {
        this.loss = loss;
        minHeight = 62;
        padding = (12, 0);
        gap = 10;
        var face = new UnitFace(UnitForm.Counter);
        face.show(new QV_UnitStack(loss.target.units.Select(one => one.unit)));
        children.Add([
            face,
            new Column
            {
                stretch = Stretch.Width,
                children =
                {
                    new Label(loss.name) { font = Cuts.row, overflow = Overflow.Shrink },
                    steps,
                },
            },
            fate,
        ]);
        if (loss.die >= 0)
            children.Add(die = new(loss.die) { visible = false });
        show(loss.target.units.Sum(one => one.stepsBefore));
        touchable = false;
    }

    void show(int left) => steps.show(left, loss.target.units.Sum(one => one.stepsBefore));

    public void reveal()
    {
        int lost = loss.target.losses;
        show(loss.target.units.Sum(one => one.stepsAfter));
        fate.text = lost > 0 ? $"−{lost}" : L.str("CardsGUI_Missed");
        (fate.surface, fate.color) =
            lost > 0 ? (new Flat(Palette.paper, 2), Palette.ink) : (new Flat(DieOdds.Outcome.bad, 2), Palette.paper);
        fate.visible = true;
        if (die != null)
            die.visible = true;
    }
}
