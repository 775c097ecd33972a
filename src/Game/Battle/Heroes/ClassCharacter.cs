namespace Eightfold;

/// <summary>Character class, with its initial stats and the curves by which they grow.</summary>
public sealed class ClassCharacter : SceneComponent
{
    public string InitName { get; set; } = "";
    public string InitDes { get; set; } = "";

    public float InitBaseHp { get; set; }
    public float InitBaseMp { get; set; }
    public float InitAgi { get; set; }
    public float InitStr { get; set; }
    public float InitInt { get; set; }
    public float InitLuck { get; set; }
    public float InitAttack { get; set; }
    public float InitAttackMagic { get; set; }
    public float InitDef { get; set; }
    public float InitDefMagic { get; set; }

    public Curve GrowBaseHP { get; set; } = new();
    public Curve GrowBaseMP { get; set; } = new();
    public Curve GrowBaseAgi { get; set; } = new();
    public Curve GrowBaseStr { get; set; } = new();
    public Curve GrowBaseInt { get; set; } = new();
    public Curve GrowBaseLuck { get; set; } = new();
    public Curve GrowBaseAttack { get; set; } = new();
    public Curve GrowBaseAttackMagic { get; set; } = new();
    public Curve GrowBaseDef { get; set; } = new();
    public Curve GrowBaseDefMagic { get; set; } = new();

    public Curve PowCurve { get; set; } = new();
    public Curve StepCurve { get; set; } = new();

    public List<TraitsCharacters> ListTraits { get; } = [];

    /// <summary>Ids of the skills that the class can learn.</summary>
    public List<int> ListSkills { get; } = [];
}

/// <summary>Trait of a character class: a bonus or penalty.</summary>
public sealed class TraitsCharacters
{
    public TypesTraits IdType { get; set; }

    public float Value { get; set; }

    /// <summary>Whether the value is a fraction of the changed stat, not an absolute amount.</summary>
    public bool Percent { get; set; }

    /// <summary>Whether this is a bonus, not a penalty.</summary>
    public bool Buff { get; set; }
}

/// <summary>Elements and stats that a trait of a character class can change.</summary>
public enum TypesTraits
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
    Agi,
    HP,
    MP,
    Str,
    Intel,
}
