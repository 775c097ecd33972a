using System.Numerics;

namespace Eightfold.Tests;

/// <summary>A hero on a small test map, updated each frame as in a battle.</summary>
internal sealed class HeroBattle : SceneComponent
{
    /// <summary>Edge length of a map cell.</summary>
    public const float Cell = 1.28f;

    public PlayerController Hero { get; set; } = null!;

    /// <param name="map">Rows of # for ground, = for platforms and . for empty cells. The hero spawns on the lowest row.</param>
    /// <param name="x">Position of the map's left edge.</param>
    /// <param name="column">Map column in which the hero spawns.</param>
    /// <param name="controller">Class of the hero's controller component.</param>
    public static HeroBattle Begin(string map, float x = 0, int column = 1, string controller = "PlayerController")
    {
        Template.FromText($"""
            <object name="ground" position="{x} 0" layer="Ground" tag="ground">
              <Tilemap tiles="tiles/forest"><map>{map}</map></Tilemap>
              <TilemapCollider />
              <object name="platforms" layer="Platform"><TilemapCollider isOneWay="true" /></object>
            </object>
            """).Create();
        HeroControls.BindKeys();
        var hero = Make(new Vector3(x + (column + 0.5f) * Cell, Cell + UnitMovement.SkinWidth, 0), controller);
        return new SceneObject("battle").Add<HeroBattle>(battle => battle.Hero = hero);
    }

    /// <summary>Spawns a hero, controlled by the player or by an AI.</summary>
    public static PlayerController Make(Vector3 place, string controller = "PlayerController", IPlayerAIController? ai = null)
    {
        var hero = Template.FromText($"<use template=\"Player/controller/hero\"><{controller} /></use>")
            .Create(place, Quaternion.Identity).Get<PlayerController>()!;
        (hero.PlayerAIController, hero.IsHeroAI) = (ai, ai is not null);
        hero.LoadDataHero(new PlayerHero(0));
        hero.UpdateInfo();
        hero.GamePlayStart();
        return hero;
    }

    /// <summary>Spawns an enemy that targets the hero and acts at once, without an entrance.</summary>
    public static EnemyController Bring(PlayerController hero, string kind, Vector3 place, bool isElite = false)
    {
        var enemy = EnemyController.Spawn(World.Assets.Template("enemy/" + kind)!, place, level: 1, isElite);
        enemy.SetShowTime(false);
        enemy.Target = hero;
        enemy.Object.Add<Driver>(driver => driver.Enemy = enemy);
        return enemy;
    }

    /// <summary>Fixed amount of damage, independent of the attacker's stats.</summary>
    public static ModifierDamage Loss(float amount, DamageType type = DamageType.PureDamage) =>
        new() { DamageType = type, CalculationType = CalculationType.Raw, StatValue = amount };

    protected override void OnFixedStep() => Hero.FixedUpdateCharacter();

    protected override void OnEveryFrame() => Hero.UpdateCharacter();

    private sealed class Driver : SceneComponent
    {
        public EnemyController Enemy { get; set; } = null!;

        protected override void OnFixedStep() => Enemy.FixedUpdateCharacter();

        protected override void OnEveryFrame() => Enemy.UpdateCharacter();
    }
}
