using System.Numerics;

namespace Eightfold.Tests;

/// <summary>A hero on a small test map, updated each frame as in a battle.</summary>
internal sealed class HeroBattle : SceneComponent
{
    /// <summary>Edge length of a map cell.</summary>
    public const float CellSize = 1.28f;

    public PlayerController Hero { get; set; } = null!;

    /// <param name="map">Rows of # for ground, = for platforms and . for empty cells. The hero spawns on the lowest row.</param>
    /// <param name="x">Position of the map's left edge.</param>
    /// <param name="column">Map column in which the hero spawns.</param>
    /// <param name="controllerClass">Class of the hero's controller component.</param>
    public static HeroBattle Start(string map, float x = 0, int column = 1, string controllerClass = "PlayerController")
    {
        Template.FromText($"""
            <object name="ground" position="{x} 0" layer="Ground" tag="ground">
              <Tilemap tiles="tiles/forest"><map>{map}</map></Tilemap>
              <TilemapCollider />
              <object name="platforms" layer="Platform"><TilemapCollider isOneWay="true" /></object>
            </object>
            """).Create();
        HeroControls.BindKeys();
        var hero = SpawnHero(new Vector3(x + (column + 0.5f) * CellSize, CellSize + UnitMovement.SkinWidth, 0), controllerClass);
        return new SceneObject("battle").Add<HeroBattle>(battle => battle.Hero = hero);
    }

    /// <summary>Spawns a hero, controlled by the player or by an AI.</summary>
    public static PlayerController SpawnHero(Vector3 position, string controllerClass = "PlayerController", IHeroInputSource? ai = null)
    {
        var hero = Template.FromText($"<use template=\"Player/controller/hero\"><{controllerClass} /></use>")
            .Create(position, Quaternion.Identity).Get<PlayerController>()!;
        (hero.CustomAI, hero.IsBot) = (ai, ai is not null);
        hero.LoadHero(new PlayerHero(0));
        hero.RecalculateStats();
        hero.EnterBattle();
        return hero;
    }

    /// <summary>Spawns an enemy that targets the hero and acts at once, without an entrance.</summary>
    public static EnemyController SpawnEnemy(PlayerController hero, string kind, Vector3 position, bool isElite = false)
    {
        var enemy = EnemyController.Spawn(World.Assets.Template("enemy/" + kind)!, position, level: 1, isElite);
        enemy.SetAppearing(false);
        enemy.Target = hero;
        enemy.Object.Add<EnemyUpdater>(enemyUpdater => enemyUpdater.Enemy = enemy);
        return enemy;
    }

    /// <summary>Fixed amount of damage, independent of the attacker's stats.</summary>
    public static ModifierDamage CreateDamage(float amount, DamageType type = DamageType.PureDamage) =>
        new() { DamageType = type, CalculationType = CalculationType.Raw, StatValue = amount };

    protected override void OnFixedStep() => Hero.FixedUpdateCharacter();

    protected override void OnEveryFrame() => Hero.UpdateCharacter();

    private sealed class EnemyUpdater : SceneComponent
    {
        public EnemyController Enemy { get; set; } = null!;

        protected override void OnFixedStep() => Enemy.FixedUpdateCharacter();

        protected override void OnEveryFrame() => Enemy.UpdateCharacter();
    }
}
