namespace Eightfold;

/// <summary>Kinds of enemies. The template of each kind has the same name, in lower case.</summary>
public enum EnemyIdEnum
{
    Walker,
    Vorazul,
    Exploder,
    Runner,
    Flyer,
    ArmoredSoul,
    HellDog,
    Sword,
    Witch,
    Centaur,
    Lamia,
    LamiaProtector,
    Freezer,
    Burner,
    BigGuy,
    Banshee,

    /// <summary>Morvane, boss of the third campaign map.</summary>
    Boss3,
    Mage,
    BellRinger,
    Bishop,
    Crawler,
    Executioner,

    /// <summary>Oremus, boss of the second campaign map.</summary>
    Boss4,
    Evangelist,
    Scarecrow,
    LadyMidday,
    PlagueDoctor,

    /// <summary>Murrain, boss of the fourth campaign map.</summary>
    Boss5,
    SerpentSoldier,
    Mummy,
    RasDescendent,
    Anubis,

    /// <summary>Khazrun, boss of the fifth campaign map.</summary>
    Boss6,
    LadyMiddayPhase2,

    /// <summary>Wicker, a minion of <see cref="Boss5"/>.</summary>
    Boss5Protector,

    /// <summary>Brandir, a boss of the tower.</summary>
    BossTowerPhysic,

    /// <summary>Numea, a boss of the tower.</summary>
    BossTowerMagic,
    BossTowerThanatos,
    BossTowerThanatosGate,
    BossTowerThanatosPhase2,
    BossTowerThanatosGhost,
    BossTowerThanatosGatePhase2,
    Ostrane,

    /// <summary>Emerges from <see cref="Lamia"/> after her death.</summary>
    LamiaEye,

    /// <summary>Emerges from the dead <see cref="Boss4"/>.</summary>
    Boss4Head,
    Towerling,

    /// <summary>Emerges from <see cref="Ostrane"/> after the death of his mount.</summary>
    OstraneOnFoot,
}

public static class EnemyIdExtensions
{
    /// <summary>Returns the template of a kind of enemy.</summary>
    /// <exception cref="ArgumentException">There is no template for it.</exception>
    public static Template Template(this EnemyIdEnum enemy) => enemy.FindTemplate() ?? throw new ArgumentException($"there is no enemy {enemy}");

    /// <summary>Returns the template, or null if there is none.</summary>
    public static Template? FindTemplate(this EnemyIdEnum enemy) => GameAssetPaths.EnemyTemplate.Get<Template>(enemy.ToString().ToLowerInvariant());
}
