/*
 * Plays on the campaign's maps in a world that is advanced step by step: running from end to end,
 * riding lifts, gusts of wind, and the ground under pools and blood stains. CreateMap builds a map
 * with its doors switched off and its lift raised. StartMap adds a fixed random seed, key bindings
 * and a hero, and returns when that hero can be controlled. Tests that need the lift at the bottom
 * load the map themselves or move the lift back.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Movement on the campaign's maps, including lifts and wind.</summary>
public sealed class MapTests : IDisposable
{
    private const float LiftHeight = 5 * HeroBattle.CellSize;

    private readonly GameWorld _world = new();
    private PlayerController _hero = null!;

    public void Dispose() => _world.Dispose();

    public static TheoryData<string> Maps =>
        [.. Directory.GetFiles(Path.Combine(TestWorld.ContentFolder, "campaign", "map")).Select(file => Path.GetFileNameWithoutExtension(file)!)];

    /// <summary>
    /// Runs from one end to the other and back, without wind. The drawn position has to move equally far in each frame,
    /// on slopes too.
    /// </summary>
    [Theory, MemberData(nameof(Maps))]
    public void HeroRunsSmoothlyThroughEveryMap(string name)
    {
        var map = StartMap(name);
        // Maps with a lift can't be crossed by running.
        if (map.Object.GetInChildren<Elevator>() is not null) return;
        map.StopRoutines();
        // Distance of one step at 60 steps per second, scaled to a drawn frame: at speed 6, with
        // frames half as long as steps, 0.1 * 0.5 = 0.05 units.
        var distancePerFrame = _hero.Stats.MoveSpeed.Value / 60 * (float)(Clock.FrameLength / Clock.StepLength);
        var faults = new List<string>();
        foreach (var (key, wall) in new[] { (Key.D, map.MapRight), (Key.A, map.MapLeft) })
        {
            _world.Input.Hold(key);
            // These steps are not measured, so that getting up to speed doesn't count as a fault.
            _world.Step(5);
            // The frame limit ends the run of a hero who is stuck; the check after the loop then
            // fails and tells where.
            for (var frame = 0; frame < 1500 && MathF.Abs(_hero.Position2D.X - wall) > 3; frame++)
            {
                var before = _hero.Transform.DrawnPosition;
                _world.Step();
                var relativeDistance = Vector3.Distance(before, _hero.Transform.DrawnPosition) / distancePerFrame;
                if (!_hero.State.IsGrounded || relativeDistance is < 0.8f or > 1.2f) faults.Add($"a step of {relativeDistance:F2} at {_hero.Position2D}");
            }
            _world.Input.Release(key);
            Assert.True(MathF.Abs(_hero.Position2D.X - wall) <= 3, $"without a jump one gets no farther than {DescribePosition(map, _hero.Position2D)}");
        }
        Assert.Empty(faults);
    }

    /// <summary>A wall appears at the left edge, where the hero may have been pushed. The hero must not get stuck in it.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(10, -1.7f)]
    public void LiftCarriesHeroAndPetAndOpensDoor(int pet, float offset)
    {
        // Loaded without CreateMap, because the door has to be closed and the lift down at the
        // start.
        var map = World.Assets.Template("campaign/map/Sands_6")!.Create().Get<BattleMap>()!;
        HeroControls.BindKeys();
        var (lift, ground) = (map.Object.GetInChildren<Elevator>()!, map.PlayerStartPosition.Y);
        _hero = HeroBattle.SpawnHero(lift.Transform.Position + new Vector3(-4, 0.1f, 0));
        _hero.PlayerHero.Pets.Add(new Pet { PetId = pet, Level = 1 });
        new SceneObject("battle").Add<HeroBattle>(battle => battle.Hero = _hero);
        _world.StepUntil(() => _hero.State.IsControlled);
        _world.Input.Hold(Key.D);
        _world.StepUntil(() => _hero.Statuses.Has(UnitStatus.InputBlocked));
        // The hero has just lost control to the lift and is now put at the tested place: its
        // middle, or 1.7 to the left, where the wall appears.
        _hero.SetPosition(lift.Transform.Position + new Vector3(offset, UnitMovement.SkinWidth, 0));
        _world.StepUntil(() => !_hero.Statuses.Has(UnitStatus.InputBlocked));
        Assert.Equal(ground + LiftHeight, _hero.Position2D.Y, 0.02f);
        Assert.InRange(_hero.PetController!.Unit.Position2D.Y - _hero.Position2D.Y, -0.1f, 2);
        // D has been held since before the ride, so the hero runs on when the input returns, and
        // passes this point only if the way behind the lift is open.
        _world.StepUntil(() => _hero.Position2D.X > lift.Transform.Position.X + 9);
        Assert.Equal(ground + LiftHeight, _hero.Position2D.Y, 0.02f);
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>A hero who has jumped over the middle of the lift stands at the wall behind it.</summary>
    [Fact]
    public void LiftStartsWithHeroAtFarEdge()
    {
        var lift = CreateMap("Sands_6").Object.GetInChildren<Elevator>()!;
        // Undoes the raising in CreateMap, so that the lift waits at the bottom.
        lift.Transform.Position -= new Vector3(0, LiftHeight, 0);
        // No key is held in this test: standing 1.66 right of the lift's middle has to be enough
        // to start it.
        _hero = HeroBattle.SpawnHero(lift.Transform.Position + new Vector3(1.66f, UnitMovement.SkinWidth, 0));
        new SceneObject("battle").Add<HeroBattle>(battle => battle.Hero = _hero);
        _world.Step(10);
        Assert.True(_hero.Statuses.Has(UnitStatus.InputBlocked));
    }

    /// <summary>Otherwise, the second hero could leave the lift while the controls are hidden. Enemies can't hurt the helpless hero.</summary>
    [Fact]
    public void LiftAlsoCarriesHeroWhoReplacesDeadOne()
    {
        new LandStage(Land.Campaign, 210504).SelectForBattle(battleId: 0);
        BattleParameters.Instance.PlayerTeam = new TeamData { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        // The battle may not exist in the first steps; the pattern is then simply false, while a
        // direct access would throw.
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } battle && battle.PlayerTeam.CurrentHero.State.IsControlled);
        var (team, lift) = (ManagerModeBase.Instance!.PlayerTeam, ManagerModeBase.Instance.Map.Object.GetInChildren<Elevator>()!);
        var (first, second) = (team.CurrentHero, team.OtherHero);
        first.SetPosition(lift.Transform.Position + new Vector3(0, UnitMovement.SkinWidth, 0));
        _world.StepUntil(() => first.Statuses.Has(UnitStatus.InputBlocked));
        first.OnDead(Vector3.UnitX);
        // Gives the second hero time to take over. The next check needs the ride to be still under
        // way.
        _world.Step(60);
        Assert.Equal((second, true), (team.CurrentHero, second.Statuses.Has(UnitStatus.InputBlocked)));
        // Stands right beside the helpless hero for the rest of the ride, so that full health
        // afterwards shows the protection.
        var enemy = EnemyController.Spawn(EnemyIdEnum.Walker.Template(), second.Transform.Position + Vector3.UnitX, level: 1, isElite: false);
        enemy.SkipEntrance();
        BattleSignals.EnemySpawned.Post(enemy);
        _world.StepUntil(() => !second.Statuses.Has(UnitStatus.InputBlocked));
        Assert.Equal(1, second.Stats.Health.Fraction);
        Assert.Equal(lift.Transform.Position.Y, second.Position2D.Y, 0.02f);
        // Enemies of the first arena are still alive below, so the hero has to be able to go back.
        _world.Input.Hold(Key.A);
        // Compared with the lift's current height in each step, so riding down on it would not
        // count: the hero has to leave it and get more than half its travel below it.
        _world.StepUntil(() => second.Position2D.Y < lift.Transform.Position.Y - LiftHeight / 2);
    }

    [Fact]
    public void WindBlowsInGusts()
    {
        var map = StartMap("Ash_1");
        // Six seconds of wind with four or two of calm give ratios of 1.5 and 3. The limits below
        // are a little wider, as the wind is sampled only once per second.
        var (windySeconds, calmSeconds) = (0, 0);
        for (var second = 0; second < 60; second++)
        {
            _world.Step(60);
            Assert.True(map.CurrentWindSpeed is 0 or 0.5f or -0.5f);
            if (map.CurrentWindSpeed == 0) calmSeconds++;
            else windySeconds++;
        }
        // Six seconds of wind follow two to four seconds without.
        Assert.InRange(windySeconds / (float)calmSeconds, 1.4f, 3.2f);
    }

    [Fact]
    public void PoolsOfAllStagesLieOnLevelGround()
    {
        const float HalfPoolWidth = 2.6f;
        var stages = Directory.GetFiles(Path.Combine(TestWorld.ContentFolder, "conf", "campaign", "stage_reward"), "??????.csv").Select(file =>
            AssetPaths.StageDefinition.Get(int.Parse(Path.GetFileNameWithoutExtension(file)))!);
        var pools = stages.SelectMany(stage => stage.Traps.Where(trap => trap.Name == "swamp").Select(trap => (stage.MapOverride, trap.Arena)))
            .Distinct().ToList();
        // Without this, the loop would check nothing and still pass if no trap had the expected
        // name.
        Assert.NotEmpty(pools);
        foreach (var (name, arena) in pools)
        {
            var map = CreateMap(name);
            // The arena's position is the middle of the pool; the ground 2.6 to each side has to
            // be equally high, within 0.01.
            var pool = map.Arenas[arena].Transform.Position;
            foreach (var side in (int[])[-1, 1]) Assert.Equal(pool.Y, map.GroundAt(pool.X + side * HalfPoolWidth).Y, 0.01f);
            map.Object.DestroyNow();
        }
    }

    /// <summary>Blood covers the ground on both sides of a hit, and follows slopes.</summary>
    [Fact]
    public void StainsLieOnGround()
    {
        const float HalfStainWidth = 0.8f;
        World.Assets.Template("effects/battle")!.Create();
        var map = CreateMap("Fields_4");
        // Seen from the left end, the points lie at 0.75, 1.25, 1.75 cells and so on, a quarter of
        // a cell away from the nearest border between cells.
        for (var x = map.MapLeft + HeroBattle.CellSize * 3 / 4; x < map.Bounds.Right; x += HeroBattle.CellSize / 2)
        {
            var stain = BattleFx.Instance.ShowStain("effects/common/stain", map.GroundAt(x))!;
            var direction = Vector3.Transform(Vector3.UnitX, stain.Object.Child("sprite")!.Transform.Rotation).AsVector2();
            // Measured between two points 0.1 apart. Only height divided by width is compared, so
            // the lengths of both vectors don't matter: (0.1, 0.05) gives 0.5.
            var slope = map.GroundAt(x + 0.05f) - map.GroundAt(x - 0.05f);
            Assert.Equal(slope.Y / slope.X, direction.Y / direction.X, 0.01f);
            foreach (var side in (int[])[-1, 1])
            {
                // End of the stain, 0.8 along its direction and lowered by 0.1. It may lie above
                // the surface where the ground falls away; otherwise the area of one of the
                // stain's masks has to contain it.
                var end = map.GroundAt(x) + direction * side * HalfStainWidth - new Vector2(0, 0.1f);
                Assert.True(end.Y > map.GroundAt(end.X).Y || stain.Masks.Exists(mask => mask.Sprite is { } tile && new Area(
                    mask.Transform.Position.AsVector2(), tile.BodySize / SpriteRenderer.SpriteUnitsPerWorldUnit).Contains(end)), $"{end} is clean");
            }
            SmartPool.Instance.Despawn(stain.Object);
        }
    }

    /// <summary>Otherwise, banners and falling sand would hang in the air without the buildings behind them.</summary>
    [Fact]
    public void MiddleDistanceIsHiddenWithEverythingOnIt()
    {
        BattleDetails.Set(BattleDetail.MidLayer, isShown: false);
        var background = CreateMap("Sands_1").Object.Child("background")!;
        _world.Step(2);
        Assert.Equal((false, false, false), (IsShown("near"), IsShown("banner"), IsShown("beamFall")));
        Assert.Equal((true, true, true), (IsShown("far"), IsShown("haze"), IsShown("front")));

        bool IsShown(string layer) => background.Child(layer)!.IsActive;
    }

    /// <summary>A hit also stains the slope above the unit, but no stain hangs in a wall.</summary>
    [Fact]
    public void StainsReachHigherGroundButNotWalls()
    {
        World.Assets.Template("effects/battle")!.Create();
        var map = CreateMap("Fields_4");
        for (var x = map.MapLeft + HeroBattle.CellSize * 5 / 4; x < map.Bounds.Right; x += HeroBattle.CellSize / 2)
        {
            // The height is taken one unit further left, so on a rising slope the hit lies below
            // the ground at x, and the stain has to move up.
            var stain = BattleFx.Instance.ShowStain("effects/common/stain", new Vector2(x, map.GroundAt(x - 1).Y))!;
            Assert.Equal(map.GroundAt(x).Y, stain.Transform.Position.Y, 0.01f);
            SmartPool.Instance.Despawn(stain.Object);
        }
        // One unit before the end of the map plus 1.5 is 0.5 beyond it, where no stain may appear.
        Assert.Null(BattleFx.Instance.ShowStain("effects/common/stain", map.GroundAt(map.MapRight - 1) + new Vector2(1.5f, 0)));
    }

    /// <summary>Describes a position by its line and character in the map's text, for error messages.</summary>
    public static string DescribePosition(BattleMap map, Vector2 position)
    {
        var (x, y) = map.Object.GetInChildren<Tilemap>()!.CellAt(position);
        return $"letter {x + 1} of line {y + 1} from below";
    }

    /// <summary>Creates a map with all doors open and the lift at the top.</summary>
    public static BattleMap CreateMap(string name)
    {
        var map = World.Assets.Template("campaign/map/" + name)!.Create().Get<BattleMap>()!;
        var doors = new List<HeavyDoor>();
        map.Object.GetAllInChildren(doors);
        foreach (var door in doors) door.Object.ActiveSelf = false;
        if (map.Object.GetInChildren<Elevator>() is { } lift) lift.Transform.Position += new Vector3(0, LiftHeight, 0);
        return map;
    }

    private BattleMap StartMap(string name)
    {
        // Seeded before the map is created, so that the random numbers drawn from then on are the
        // same in each run.
        RandNumber.ResetRandom(3);
        var map = CreateMap(name);
        HeroControls.BindKeys();
        _hero = HeroBattle.SpawnHero(map.PlayerStartPosition);
        new SceneObject("battle").Add<HeroBattle>(battle => battle.Hero = _hero);
        _world.StepUntil(() => _hero.State.IsControlled);
        return map;
    }
}
