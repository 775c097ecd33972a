namespace Eightfold;

/// <summary>Character class, with its initial stats and the curves by which they grow. No template uses this component yet.</summary>
public sealed class CharacterClass : SceneComponent
{
    public string ClassName { get; set; } = "";
    public string Description { get; set; } = "";

    public float InitialHealth { get; set; }
    public float InitialMana { get; set; }
    public float InitialAgility { get; set; }
    public float InitialStrength { get; set; }
    public float InitialIntelligence { get; set; }
    public float InitialLuck { get; set; }
    public float InitialAttack { get; set; }
    public float InitialMagicAttack { get; set; }
    public float InitialDefense { get; set; }
    public float InitialMagicDefense { get; set; }

    public Curve HealthGrowth { get; set; } = new();
    public Curve ManaGrowth { get; set; } = new();
    public Curve AgilityGrowth { get; set; } = new();
    public Curve StrengthGrowth { get; set; } = new();
    public Curve IntelligenceGrowth { get; set; } = new();
    public Curve LuckGrowth { get; set; } = new();
    public Curve AttackGrowth { get; set; } = new();
    public Curve MagicAttackGrowth { get; set; } = new();
    public Curve DefenseGrowth { get; set; } = new();
    public Curve MagicDefenseGrowth { get; set; } = new();

    public Curve PowerCurve { get; set; } = new();
    public Curve StepCurve { get; set; } = new();

    public List<ClassTrait> Traits { get; } = [];

    /// <summary>Ids of the skills that the class can learn.</summary>
    public List<int> SkillIds { get; } = [];
}

/// <summary>Trait of a character class: a bonus or penalty.</summary>
public sealed class ClassTrait
{
    public TraitType Type { get; set; }

    public float Value { get; set; }

    /// <summary>Whether the value is a fraction of the changed stat, not an absolute amount.</summary>
    public bool IsFraction { get; set; }

    /// <summary>Whether this is a bonus, not a penalty.</summary>
    public bool IsBonus { get; set; }
}

/// <summary>Elements and stats that a trait of a character class can change.</summary>
public enum TraitType
{
    Fire,
    Water,
    Wood,
    Earth,
    Metal,
    Thunder,
    Position,
    Light,
    Dark,
    Wind,
    Ice,
    Luck,
    Agility,
    Health,
    Mana,
    Strength,
    Intelligence,
}
