namespace Eightfold;

/// <summary>All kinds of enemies. Their templates are called the same, in small letters.</summary>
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

    /// <summary>What comes out of others, with their numbers.</summary>
    LamiaEye,
    Boss4Head,
    Towerling,
    OstraneOnFoot,
}

public static class EnemyIds
{
    /// <summary>What an enemy of that kind is made from.</summary>
    /// <exception cref="ArgumentException">Nobody has drawn it yet.</exception>
    public static Template Template(this EnemyIdEnum enemy) => enemy.FindTemplate() ?? throw new ArgumentException($"there is no enemy {enemy}");

    /// <summary>Null for whom the game doesn't have yet.</summary>
    public static Template? FindTemplate(this EnemyIdEnum enemy) => GameLoaders.EnemyController.Get<Template>(enemy.ToString().ToLowerInvariant());
}
