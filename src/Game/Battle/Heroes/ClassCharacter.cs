namespace Eightfold;

/// <summary>What heroes of a class begin with, and how that grows by level.</summary>
public sealed class ClassCharacter : SceneComponent
{
    public string InitName { get; set; } = "";
    public string InitDes { get; set; } = "";

    public int InitBaseHp { get; set; }
    public int InitBaseMp { get; set; }
    public int InitAgi { get; set; }
    public int InitStr { get; set; }
    public int InitInt { get; set; }
    public int InitLuck { get; set; }
    public int InitAttack { get; set; }
    public int InitAttackMagic { get; set; }
    public int InitDef { get; set; }
    public int InitDefMagic { get; set; }

    public Curve? GrowBaseHP { get; set; }
    public Curve? GrowBaseMP { get; set; }
    public Curve? GrowBaseAgi { get; set; }
    public Curve? GrowBaseStr { get; set; }
    public Curve? GrowBaseInt { get; set; }
    public Curve? GrowBaseLuck { get; set; }
    public Curve? GrowBaseAttack { get; set; }
    public Curve? GrowBaseAttackMagic { get; set; }
    public Curve? GrowBaseDef { get; set; }
    public Curve? GrowBaseDefMagic { get; set; }
    public Curve? PowCurve { get; set; }
    public Curve? StepCurve { get; set; }

    public List<TraitsCharacters> ListTraits { get; } = [];

    /// <summary>By id.</summary>
    public List<int> ListSkills { get; } = [];
}

/// <summary>Something that a class is better or worse at than others.</summary>
public sealed class TraitsCharacters
{
    public TypesTraits IdType { get; set; }
    public float Value { get; set; }

    /// <summary>The value is a share.</summary>
    public bool Percent { get; set; }

    public bool Buff { get; set; }
}

public enum TypesTraits { Fire, Water, Wood, Earth, Metal, Thunder, Position, Light, Dark, Wind, Ice, Luck, Agi, HP, MP, Str, Intel }

/// <summary>Which picture a part of a figure shows when nothing else is worn there.</summary>
public sealed record CustomSpinChar(string DefaultImg, string TargetSlot);
