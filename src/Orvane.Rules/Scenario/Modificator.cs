namespace Orvane.Rules;

/// <summary>One change of a value or a rule, with its origin and its duration. This is a struct, so each object has its own copy.</summary>
public struct Modificator : IEquatable<Modificator>
{
    string? text;

    public Guid id { get; set; }
    public ModificatorDurationType duration { get; set; }
    public ModificatorEffectType effect { get; set; }
    public ModificatorType type { get; set; }
    public GamePhaseType phase { get; set; }

    /// <summary>The id of the object or card effect that made the modifier. Empty when there is none.</summary>
    public Guid originObjectId { get; set; }

    public double value { get; set; }
    public string description
    {
        readonly get => text ?? "";
        set => text = value;
    }

    /// <summary>The ids of the objects that the modifier refers to.</summary>
    public List<Guid>? refIds { get; set; }

    public List<string>? strings { get; set; }
    public bool isInternal { get; set; }

    /// <summary>Whether an ordinary removal removes the modifier. A forced removal always removes it.</summary>
    public bool removable { get; set; }

    public int turn { get; set; }

    public Modificator(
        ModificatorEffectType effect,
        ModificatorType type,
        ModificatorDurationType duration,
        string description,
        double value,
        GamePhaseType phase,
        Guid originObjectId,
        bool isInternal
    )
    {
        id = SystemUtil.newGuid();
        this.effect = effect;
        this.type = type;
        this.duration = duration;
        this.description = description;
        this.value = value;
        this.phase = phase;
        this.originObjectId = originObjectId;
        this.isInternal = isInternal;
        removable = true;
        turn = -1;
    }

    public Modificator(
        ModificatorEffectType effect,
        ModificatorType type,
        ModificatorDurationType duration,
        string description,
        double value,
        GamePhaseType phase,
        bool isInternal
    )
        : this(effect, type, duration, description, value, phase, Guid.Empty, isInternal) { }

    public Modificator(
        ModificatorEffectType effect,
        ModificatorType type,
        ModificatorDurationType duration,
        string description,
        double value,
        bool isInternal
    )
        : this(effect, type, duration, description, value, GamePhaseType.None, Guid.Empty, isInternal) { }

    public Modificator(Modificator mod)
    {
        this = mod;
        id = SystemUtil.newGuid();
        refIds = mod.refIds == null ? null : [.. mod.refIds];
        strings = mod.strings == null ? null : [.. mod.strings];
    }

    public Modificator(Modificator mod, int newValue)
        : this(mod) => value = newValue;

    public readonly int valueAsInt() => (int)value;

    public readonly bool valueAsBool() => value > 0;

    public readonly float valueAsFloat() => (float)value;

    public readonly int countStrings => strings?.Count ?? 0;

    public readonly bool hasStrings() => countStrings > 0;

    public readonly bool hasStrings(int count) => countStrings == count;

    public readonly string getString(int index) =>
        strings is { Count: > 0 } ? strings[index] : throw new InvalidOperationException("No strings in modificator.");

    public readonly bool Equals(Modificator other) => id == other.id;

    public override readonly bool Equals(object? other) => other is Modificator mod && Equals(mod);

    public override readonly int GetHashCode() => id.GetHashCode();

    public override readonly string ToString() => toString();

    public readonly string toString() =>
        $"Effect {effect} - Value {value} - Type {type} - Phase {phase} - Desc {(description == "" ? "None" : description)}"
        + $" - Duration {duration} - RefObj {originObjectId}";

    public static DomainType getDomainForEffect(ModificatorEffectType effect) =>
        effect switch
        {
            ModificatorEffectType.SideAirAttackChange
            or ModificatorEffectType.SideAirAttackChangeDefender
            or ModificatorEffectType.SideAirAttackChangeAttacker
            or ModificatorEffectType.NoAirMove
            or ModificatorEffectType.AirAttackModifier => DomainType.Air,
            ModificatorEffectType.SideLandAttackChange
            or ModificatorEffectType.SideLandAttackChangeDefender
            or ModificatorEffectType.SideLandAttackChangeAttacker
            or ModificatorEffectType.NoLandMove
            or ModificatorEffectType.LandAttackModifier => DomainType.Land,
            ModificatorEffectType.SideSeaAttackChange
            or ModificatorEffectType.SideSeaAttackChangeDefender
            or ModificatorEffectType.SideSeaAttackChangeAttacker
            or ModificatorEffectType.NoSeaMove
            or ModificatorEffectType.SeaAttackModifier => DomainType.Sea,
            ModificatorEffectType.SideSpaceAttackChange
            or ModificatorEffectType.SideSpaceAttackChangeDefender
            or ModificatorEffectType.SideSpaceAttackChangeAttacker
            or ModificatorEffectType.NoSpaceMove
            or ModificatorEffectType.SpaceAttackModifier => DomainType.Space,
            _ => DomainType.None,
        };

    public static ModificatorEffectType getUnitEffectForCombatDomain(DomainType domain) =>
        domain switch
        {
            DomainType.Land => ModificatorEffectType.LandAttackModifier,
            DomainType.Sea => ModificatorEffectType.SeaAttackModifier,
            DomainType.Air => ModificatorEffectType.AirAttackModifier,
            DomainType.Space => ModificatorEffectType.SpaceAttackModifier,
            _ => ModificatorEffectType.None,
        };

    public static ModificatorEffectType getConnectionNoMoveEffectForDomain(DomainType domain) =>
        domain switch
        {
            DomainType.Land => ModificatorEffectType.NoLandMove,
            DomainType.Sea => ModificatorEffectType.NoSeaMove,
            DomainType.Air => ModificatorEffectType.NoAirMove,
            DomainType.Space => ModificatorEffectType.NoSpaceMove,
            _ => ModificatorEffectType.None,
        };
}
