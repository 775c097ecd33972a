using System.Numerics;

namespace Eightfold.Tests;

/// <summary>A hero in play on a small map of its own, driven as a battle does it.</summary>
internal sealed class HeroBattle : SceneComponent
{
    /// <summary>The edge of a cell of the map.</summary>
    public const float Cell = 1.28f;

    public PlayerController Hero { get; set; } = null!;

    /// <param name="map">Its ground is one cell high.</param>
    /// <param name="x">Where its left edge lies.</param>
    /// <param name="column">The cell in which the hero appears.</param>
    /// <param name="controller">Who the hero is.</param>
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

    /// <summary>A hero who appears, by his player or by an AI.</summary>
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

    /// <summary>An enemy who is after him, and acts at once.</summary>
    public static EnemyController Bring(PlayerController hero, string kind, Vector3 place, bool isElite = false)
    {
        var enemy = EnemyController.Spawn(World.Assets.Template("enemy/" + kind)!, place, level: 1, isElite);
        enemy.SetShowTime(false);
        enemy.Target = hero;
        enemy.Object.Add<Driver>(driver => driver.Enemy = enemy);
        return enemy;
    }

    /// <summary>So much of a blow, whoever deals it.</summary>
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
