using System.Text;

namespace Orvane.Rules;

/// <summary>The player of one side: who plays it, its cards, and whether it has won or lost. Gold and
/// victory points belong to the side.</summary>
public partial class QV_Player : QV_CoreModel
{
    string ownName = "";

    public QV_Player()
        : this(SystemUtil.newGuid()) { }

    public QV_Player(Guid id)
        : base(id) => ownName = $"Player_{id}";

    public override string name
    {
        get => nationSide?.name ?? ownName;
        set => ownName = value;
    }

    public QV_NationSide? nationSide { get; set; }

    /// <summary>In a match by e-mail, the address of the human player who plays the side. If the computer plays the side, the address of
    /// the human player at whose device the computer takes its turns.</summary>
    public string matchIdentifier { get; set; } = "";

    public PlayerType playerType { get; set; } = PlayerType.Computer;
    public bool isComputer => playerType == PlayerType.Computer;
    public bool isHuman => playerType == PlayerType.Human;

    public bool playing { get; set; }
    public bool eliminated { get; set; }
    public bool hasLost { get; set; }

    /// <summary>Whether the player lost the war when the last turn ended. Human players at other devices do not know this yet.</summary>
    public bool hasJustLost { get; set; }
    public bool hasWon { get; set; }

    public AI_Mind? aiMind { get; set; }

    public void initAI() => aiMind = new AI_Mind(this);

    // The memory of the computer player. It is read from a save before `aiMind` is ready.
    Dictionary<string, object?>? savedMemory;

    /// <summary>Prepares the computer player when a war starts. In a loaded war, also restores the computer player's memory from the
    /// save.</summary>
    public void wakeAI()
    {
        if (aiMind == null || nationSide == null)
            return;
        aiMind.load(nationSide);
        if (savedMemory != null)
            aiMind.recall(savedMemory);
        savedMemory = null;
    }

    public bool neutral => nationSide?.neutral ?? false;
    public bool hasFOW => nationSide is { fowType: not FOWType.None };

    public int treasury
    {
        get => nationSide?.treasury ?? 0;
        set
        {
            if (nationSide != null)
                nationSide.treasury = value;
        }
    }

    public int victoryPoints
    {
        get => nationSide?.victoryPoints ?? 0;
        set
        {
            if (nationSide != null)
                nationSide.victoryPoints = value;
        }
    }

    /// <summary>The gold and victory points of the side. This is a copy: changing it does not change what the side owns.</summary>
    public BasicResources? resources => nationSide == null ? null : new BasicResources(nationSide.resources);

    public void addTreasury(int treasury) => this.treasury += treasury;

    public void addVictoryPoints(int vp) => victoryPoints += vp;

    public void removeVictoryPoints(int vp) => victoryPoints -= vp;

    public bool owns(QV_Region? region) => nationSide != null && region?.nationSide is { } owner && owner == nationSide;

    public bool owns(QV_Structure? structure) => owns(structure?.nation);

    public bool owns(QV_UnitStack? units) => owns(units?.nation);

    public bool owns(QV_Unit? unit) => owns(unit?.nation);

    public bool owns(QV_Nation? nation) => nationSide?.contains(nation) ?? false;

    public void eliminate()
    {
        eliminated = true;
        setLost();
    }

    public void setLost() => (hasLost, hasWon) = (true, false);

    public void setWon() => (hasLost, hasWon) = (false, true);

    public void resetWinState() => hasWon = false;

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (nationSide != null)
            record["nationSideId"] = nationSide.id.ToString();
        if (eliminated)
            record["eliminated"] = true;
        if (hasLost)
            record["hasLost"] = true;
        if (hasJustLost)
            record["hasJustLost"] = true;
        if (hasWon)
            record["hasWon"] = true;
        if (playing)
            record["playing"] = true;

        // Who plays the side is also saved for computer players. Otherwise the scenario would decide it again after loading.
        record["playerType"] = (int)playerType;
        if (matchIdentifier != "")
            record["playerMatchIdentifier"] = matchIdentifier;
        if ((savedMemory ?? aiMind?.memory()) is { Count: > 0 } memory)
            record["aiMemory"] = memory;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (!base.fromDictionary(dictionary))
            return false;
        nationSide = new QV_NationSide(ParserUtil.getGuidFromDict(dictionary, "nationSideId", Guid.Empty));
        playerType = (PlayerType)ParserUtil.getInt32FromDict(dictionary, "playerType", (int)playerType);
        eliminated = ParserUtil.getBooleanFromDict(dictionary, "eliminated", eliminated);
        hasLost = ParserUtil.getBooleanFromDict(dictionary, "hasLost", hasLost);
        hasJustLost = ParserUtil.getBooleanFromDict(dictionary, "hasJustLost", false);
        hasWon = ParserUtil.getBooleanFromDict(dictionary, "hasWon", hasWon);
        playing = ParserUtil.getBooleanFromDict(dictionary, "playing", false);
        matchIdentifier = ParserUtil.getStringFromDict(dictionary, "playerMatchIdentifier", matchIdentifier);
        savedMemory = ParserUtil.getFromDict<Dictionary<string, object?>>(dictionary, "aiMemory");
        return true;
    }

    public string log()
    {
        var text = new StringBuilder();
        line("ID", id);
        line("NationSide", L.nameOf(nationSide));
        line("Cards In Hand Count", cardsInHandCount);
        line("Cards In Hand Max Count", cardsInHandMaxCount);
        line("Drawable Cards In Deck Count", deck.drawableCount);
        line("Purchasable Cards In Deck Count", deck.purchasableCount);
        line("Eliminated", eliminated);
        line("Has Lost", hasLost);
        line("Has Playable Cards", hasPlayableCards);
        line("Has Won", hasWon);
        line("Name", name);
        line("Player Type", playerType);
        line("Playing", playing);
        line("Total Cards In Deck Count", totalCardsInDeckCount);
        line("Treasury", treasury);
        line("Victory Points", victoryPoints);
        line("Match identifier", matchIdentifier);
        return text.ToString();

        void line(string label, object value) => text.Append('\n').Append($"{label} ".PadRight(35, '.')).Append(' ').Append(value);
    }
}
