using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Heroes on small maps of their own.</summary>
public sealed class HeroMovementTests : IDisposable
{
    private const float Cell = 1.28f;

    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(0)]
    [InlineData(-5000)]
    [InlineData(5000)]
    public void AHeroKeepsToTheGroundUphillAndDownhill(float x)
    {
        var hero = Enter("""
            .../##\....
            ../####\...
            ###########
            """, x, 1);
        var highest = 0f;
        _world.Input.Hold(Key.D);
        for (var frame = 0; frame < 200 && hero.Transform.Position.X < x + 12; frame++)
        {
            _world.Step();
            Assert.True(hero.State.IsGrounded, $"it left the ground at {hero.Transform.Position}");
            highest = Math.Max(highest, hero.Transform.Position.Y);
        }
        Assert.True(hero.Transform.Position.X > x + 11.9f, $"it got stuck at {hero.Transform.Position}");
        Assert.Equal(3 * Cell + 0.01f, highest, 0.01f);
        Assert.Equal(Cell + 0.01f, hero.Transform.Position.Y, 0.005f);
        Assert.Empty(_world.Complaints);
    }

    /// <summary>A hero in play on a map whose lower left corner lies at <paramref name="x"/>.</summary>
    private PlayerController Enter(string map, float x = 0, float cell = 1.5f)
    {
        Template.FromText($"""
            <object name="ground" position="{x} 0" layer="Ground">
              <Tilemap tiles="tiles/forest"><map>{map}</map></Tilemap>
              <TilemapCollider />
              <object name="platforms" layer="Platform"><TilemapCollider isOneWay="true" /></object>
            </object>
            """).Create();
        HeroControls.BindKeys();
        var hero = TrainingScene.Create(new PlayerHero(0), new Vector3(x + cell * Cell, Cell + 0.01f, 0));
        new SceneObject("battle").Add<Battle>(battle => battle.Hero = hero);
        hero.GamePlayStart();
        _world.StepUntil(() => hero.State.IsControl);
        return hero;
    }

    private sealed class Battle : SceneComponent
    {
        public PlayerController Hero { get; set; } = null!;

        protected override void OnFixedStep() => Hero.FixedUpdateCharacter();

        protected override void OnEveryFrame() => Hero.UpdateCharacter(World.Time.Delta);
    }
}
