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
    Boss3,
    Mage,
    BellRinger,
    Bishop,
    Crawler,
    Executioner,
    Boss4,
    Evangelist,
    Scarecrow,
    LadyMidday,
    PlagueDoctor,
    Boss5,
    SerpentSoldier,
    Mummy,
    RasDescendent,
    Anubis,
    Boss6,
    LadyMiddayPhase2,
    Boss5Protector,
    BossTowerPhysic,
    BossTowerMagic,
    BossTowerThanatos,
    BossTowerThanatosGate,
    BossTowerThanatosPhase2,
    BossTowerThanatosGhost,
    BossTowerThanatosGatePhase2,
    Ostrane,

    /// <summary>Emerges from <see cref="Lamia"/> after her death.</summary>
    LamiaEye,
    Boss4Head,
    Towerling,
    OstraneOnFoot,
}

public static class EnemyIdExtensions
{
    /// <summary>Returns the template of a kind of enemy.</summary>
    /// <exception cref="ArgumentException">There is no template for it.</exception>
    public static Template Template(this EnemyIdEnum enemy) => enemy.FindTemplate() ?? throw new ArgumentException($"there is no enemy {enemy}");

    /// <summary>Returns the template, or null if there is none.</summary>
    public static Template? FindTemplate(this EnemyIdEnum enemy) => GameLoaders.EnemyController.Get<Template>(enemy.ToString().ToLowerInvariant());
}
