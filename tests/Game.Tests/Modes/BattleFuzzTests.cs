/*
 * Runs each battle listed in Battles with seeded random input and events, then compares the heroes
 * with what was recorded before. The test prepares and loads the battle, waits until the hero
 * rests, records appearance and stats, and spawns an enemy that keeps the battle open. ActRandomly
 * then runs before each frame while the fight is active. EndAllFights clears the arenas, the
 * checks follow, and EndBattle forces a victory or a defeat. The helpers read the battle and the
 * current hero through static properties, so they need a loaded battle scene and follow hero
 * switches.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>
/// Fuzz test of battles: two heroes with pets get random input, and random events happen to them. Afterwards both have
/// to look and fight as before, and the battle has to end normally.
/// </summary>
public sealed class BattleFuzzTests : IDisposable
{
    /// <summary>
    /// Now lies in the middle of the events' run, which the test sets from 0 to 2 * Now, so they
    /// count as open.
    /// </summary>
    private const int FrameCount = 1200, Now = 1_000_000;

    /// <summary>
    /// SkillKeys has to come first, because static fields are initialized in order and ActionKeys
    /// copies its elements. A key that is listed twice is drawn twice as often: Z and D have a
    /// chance of 2 in 13, the others 1 in 13.
    /// </summary>
    private static readonly Key[] SkillKeys = [Key.D1, Key.D2, Key.D3, Key.D4], ActionKeys =
    [
        Key.Z, Key.Z, Key.X, Key.Space, Key.A, Key.D, Key.D, Key.S, Key.Tab, .. SkillKeys
    ];

    /// <summary>
    /// Far above the 1e6 maximum health that ActRandomly gives opposing heroes, so a single hit is
    /// enough for them too.
    /// </summary>
    private static readonly AttackerDamage FatalDamage = new() { DamageModifiers = [HeroBattle.CreateDamage(1e12f)] };

    /// <summary>Prepares a battle in each mode, and in the campaign also with each boss and hazard.</summary>
    private static readonly Dictionary<string, Func<SceneName>> Battles = new()
    {
        ["swamp"] = () => PrepareStage(Land.Campaign, 130104),
        ["boss 1"] = () => PrepareStage(Land.Campaign, 130110),
        ["rocks"] = () => PrepareStage(Land.Campaign, 130206),
        ["boss 2"] = () => PrepareStage(Land.Campaign, 130210),
        ["boss 3"] = () => PrepareStage(Land.Campaign, 130310),
        ["gusts"] = () => PrepareStage(Land.Campaign, 230403),
        ["boss 4"] = () => PrepareStage(Land.Campaign, 230410),
        ["boss 5"] = () => PrepareStage(Land.Campaign, 230510),
        ["boss 6"] = () => PrepareStage(Land.Campaign, 230610),
        ["hero's land"] = () => PrepareStage(Land.HeroLands[0], 130105),
        ["event's land"] = () => PrepareStage(Land.ByName("Frozen"), 130208),
        ["tower"] = () => PrepareTowerFloor(TowerHelper.FinalFloor),
        ["survival"] = () => PrepareBattle(SceneName.gameplaySurvivalMode, battleData => battleData.PrepareSurvival(SurvivalBattles.MapId)),
        ["waves"] = () => PrepareBattle(SceneName.gameplaySurvival2Mode, battleData => battleData.PrepareSurvival2(20)),
        ["dungeon"] = () =>
            PrepareBattle(SceneName.gameplayDailyDungeonMode, battleData => battleData.PrepareDungeon(1, DifficultyLevel.Nightmare, battleId: 0)),
        ["trial"] = () => PrepareBattle(SceneName.gameplayBossTrialMode, battleData => battleData.PrepareBossTrial(DifficultyLevel.Nightmare, battleId: 0)),
        ["duel"] = () =>
            PrepareBattle(SceneName.gameplayPVPMode, battleData => battleData.PrepareArena(new TeamData { Heroes = [CreateHero(2), CreateHero(5)] })),
        ["guild"] = () => PrepareBattle(SceneName.gameplayGuildMode, battleData => battleData.PrepareGuildWar(configurationId: 1, mapId: 10)),
        ["expedition"] = () => PrepareBattle(SceneName.gameplayEventExpeditionMode,
            battleData => battleData.PrepareExpedition(mapUid: 0, mapRarity: 5, configurationId: 1, battleId: 0)),
    };

    private readonly GameWorld _world = new();
    /// <summary>
    /// Remembers which keys are down, so that drawing a key again releases it and the test can let
    /// go of the rest at the end.
    /// </summary>
    private readonly HashSet<Key> _heldKeys = [];
    private Random _random = null!;

    public static TheoryData<string, int> Seeds
    {
        // The number of rows so far serves as the seed: "swamp" gets 0, "boss 1" gets 1 and
        // "expedition" 18. Inserting a battle in the middle therefore changes the heroes, the
        // input and the outcome of those after it.
        get
        {
            var seeds = new TheoryData<string, int>();
            foreach (var battleName in Battles.Keys) seeds.Add(battleName, seeds.Count());
            return seeds;
        }
    }

    private static ManagerModeBase Battle => ManagerModeBase.Instance!;

    /// <summary>
    /// Looked up on each use, because a switch or a death can make another hero the current one
    /// between two frames.
    /// </summary>
    private static PlayerController Hero => Battle.PlayerTeam.CurrentHero;

    /// <summary>Whether heroes can be revived after a defeat.</summary>
    private static bool CanRevive => World.Scenes.Find<StageBattle>() != null;

    public void Dispose() => _world.Dispose();

    [Theory]
    [MemberData(nameof(Seeds))]
    public void HeroesRecoverFromRandomFight(string battleName, int seed)
    {
        _random = new Random(seed);
        GameManager.SetServerTime(Now);
        // Beginners have unlimited revives.
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.SecondStageStep };
        foreach (var eventType in (GameEventType[])[LiveEvents.BossTrial.Type, LiveEvents.FrozenLand.Type])
            DataAccountPlayer.PlayerEventTimes.Runs[eventType] = new EventRun { EventType = eventType, StartTime = 0, EndTime = 2 * Now, DataId = 1,
                Season = 1 };
        // The delegate writes the battle data only now, when it is called. This has to happen
        // before the scene is loaded.
        var scene = Battles[battleName]();
        // The term seed / 8 gives the second round of seeds other pairs: seed 1 takes heroes 1 and
        // 2, seed 9 takes 1 and 3. The two ids differ as long as the seed is below 56.
        BattleParameters.Instance.PlayerTeam = new TeamData { Heroes = [CreateHero(seed % 8), CreateHero((seed + 1 + seed / 8) % 8)] };
        World.Scenes.Load($"{scene}");
        // The descriptions below are only useful as a reference if the hero already stands idle
        // and accepts input.
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false }
            && Hero.State.IsControlled
            && Hero.Animator.IsIdlePlaying
            && !Hero.Statuses.Has(UnitStatus.InputBlocked));
        // Recorded from the first hero but compared with both, so the description must not contain
        // anything specific to one hero.
        var appearance = DescribeAppearance(Hero);
        var stats = Battle.PlayerTeam.Heroes.ToDictionary(hero => hero, DescribeStats);
        var unreachableEnemy = SpawnUnreachableEnemy();
        for (var frame = 0; frame < FrameCount; frame++)
        {
            // The world goes on even while the fight is inactive, for instance after a defeat, so
            // that it can become active again.
            if (!Battle.IsFightInactive) ActRandomly();
            _world.Step();
        }
        // A key that stays down would keep the hero busy and spoil the walking check.
        foreach (var key in _heldKeys) _world.Input.Release(key);
        EndAllFights(unreachableEnemy);
        CheckHero();
        if (Battle.PlayerTeam.AliveCount > 1)
        {
            // Tab has to switch at once here. If the same hero stayed, CheckHero would fail,
            // because his stats have already been removed from the dictionary.
            Battle.HeroSwitch.Reset();
            _world.Press(Key.Tab, 3);
            WaitUntilIdle();
            CheckHero();
        }
        Assert.Empty(_world.LoggedProblems);
        // Survival can only end with a defeat.
        EndBattle(unreachableEnemy.IsOptional = seed % 2 == 0 && scene != SceneName.gameplaySurvivalMode);

        // Walking comes before the comparison and attacking after it, as skills may leave new
        // effects on the hero. Removing the stats ensures that no hero is checked twice.
        void CheckHero()
        {
            CheckWalking();
            // The pet may have buffed the hero in the meantime.
            Hero.EffectManager.ClearEffectsFrom(Hero.PetController!.Unit.UnitGuid);
            Assert.Equal(appearance, DescribeAppearance(Hero));
            Assert.True(stats.Remove(Hero, out var previousStats));
            Assert.Equal(previousStats, DescribeStats(Hero));
            CheckAttacks();
        }
    }

    private static SceneName PrepareStage(Land land, int id) => PrepareBattle(land.Scene, _ => new LandStage(land, id).SelectForBattle(battleId: 0));

    private static SceneName PrepareTowerFloor(int floor) => PrepareBattle(SceneName.gameplayTowerMode, battleData =>
        battleData.PrepareTower(floor, DifficultyLevel.Normal, battleId: 0, season: 1,
            TowerFloors.Of(DifficultyLevel.Normal).GetFloor(floor)!.MapName));

    private static SceneName PrepareBattle(SceneName scene, Action<BattleParameters> saveBattleData)
    {
        saveBattleData(BattleParameters.Instance);
        return scene;
    }

    /// <summary>
    /// The pet shares the hero's id, so the id has to be valid for both. The checks rely on a pet,
    /// as they use PetController without a null check.
    /// </summary>
    private static PlayerHero CreateHero(int id)
    {
        var hero = TestHeroes.CreateHero(id, level: 50, power: 5000);
        hero.Pets = [new Pet { PetId = id, Level = 20 }];
        return hero;
    }

    /// <summary>Spawns an enemy out of reach, so that the battle can't be won yet.</summary>
    private static EnemyController SpawnUnreachableEnemy()
    {
        var unreachableEnemy = EnemyController.Spawn(EnemyIdEnum.Walker.Template(), new Vector3(Battle.Map.MapRight, 100, 0), level: 1, isElite: false);
        // Pausing keeps the walker up in the air. On the ground it could be killed during the
        // random phase, and the battle could end too early.
        unreachableEnemy.SetPaused(true);
        BattleSignals.EnemySpawned.Post(unreachableEnemy);
        return unreachableEnemy;
    }

    private void ActRandomly()
    {
        // About 170 key events in 1200 frames. A drawn key that is held gets released, any other
        // gets pressed, so keys overlap for random lengths of time.
        if (_random.Next(7) == 0)
        {
            var key = ActionKeys[_random.Next(ActionKeys.Length)];
            if (_heldKeys.Remove(key)) _world.Input.Release(key);
            else if (_heldKeys.Add(key)) _world.Input.Hold(key);
        }
        if (_random.Next(200) == 0) Hero.PlayerActionController.EndCooldowns();
        // Without revival, the last living hero is spared, since his death would end the battle
        // before the checks.
        if (_random.Next(300) == 0 && (CanRevive || Battle.PlayerTeam.AliveCount > 1)) Kill(Hero);
        // One unit below the fall limit, so the hero counts as fallen into a hole.
        if (_random.Next(400) == 0 && !Hero.State.IsDead) Hero.SetPosition(Hero.Transform.Position with { Y = Holes.FallLimitY - 1 });
        if (_random.Next(200) == 0) Battle.HeroSwitch.Switch(useSwitchSkill: false);
        if (_random.Next(50) == 0) World.Scenes.Find<BossIntroduction>()?.SkipCinematic();
        if (_random.Next(20) == 0 && Battle.AreEnteredArenasCleared
            && Hero.State is { IsGrounded: true, IsControlled: true, IsUsingSkill: false }) EnterNextArena();
        // Ordinary damage can't add up over many frames this way. A dead hero is left out, as he
        // must not regain health without a revival.
        if (!Hero.State.IsDead) Hero.Stats.RefillHealth();
        foreach (var opponent in Battle.OpponentTeam.Heroes) opponent.Stats.ReplaceMaxHealth(1e6f);
    }

    /// <summary>
    /// Does nothing while the unit is inactive, appearing or immune to hits. Callers that need the
    /// death therefore repeat the call until it works.
    /// </summary>
    private static void Kill(BaseCharacterController unit)
    {
        if (unit.Object.IsActive && unit.CanTakeHits && !unit.IsAppearing) unit.HitReceiver.Receive(FatalDamage);
    }

    /// <summary>Starts with the last arena, where bosses are.</summary>
    private static void EnterNextArena()
    {
        // Puts the hero on the ground 3 units inside the left edge, so an arena starting at 40 is
        // entered at 43. If all arenas have started, nothing happens.
        if (Battle.Arenas.FindLast(zone => !zone.IsStarted).OrNull() is { } next) Hero.SetPosition(new Vector3(Battle.Map.GroundAt(next.Arena.Left + 3), 0));
    }

    /// <summary>Ends the fights in all arenas. Otherwise a skill could carry the hero into a new fight.</summary>
    private void EndAllFights(EnemyController unreachableEnemy)
    {
        // A random death may have interrupted the fight just before.
        _world.StepUntil(() => !Battle.IsFightInactive);
        foreach (var zone in Battle.Arenas) zone.GetExtraWave = _ => null;
        // The immunity is registered under this test instance, which EndBattle uses to release it
        // again.
        foreach (var hero in Battle.PlayerTeam.Heroes) hero.Statuses.Request(this, UnitStatus.HitImmune);
        var seconds = 0;
        do
        {
            // Fails after 150 rounds of 60 frames instead of hanging when an arena can't be
            // cleared.
            Assert.True(seconds++ < 150);
            if (Battle.AreEnteredArenasCleared) EnterNextArena();
            Battle.SetClock(0);
            // Iterates over a copy, because a death may change the list of enemies. The
            // unreachable one is spared to keep the battle open.
            foreach (var enemy in Battle.Enemies.ToList()) if (enemy != unreachableEnemy) Kill(enemy);
            _world.Step(60);
        }
        while (!Battle.Arenas.TrueForAll(zone => zone.IsCleared));
        WaitUntilIdle();
    }

    /// <summary>Waits until the hero's action and all temporary effects are over.</summary>
    private void WaitUntilIdle()
    {
        // The hero can look idle for a moment although something is still about to happen, so some
        // time passes before the condition is tested. Effects with a duration of 0 have no end to
        // wait for.
        _world.Step(150);
        _world.StepUntil(() => Hero.State is { IsControlled: true, IsUsingSkill: false, IsGrounded: true }
            && Hero.EffectManager.Effects.All(effect => effect.Duration == 0));
    }

    /// <summary>Checks that the hero can walk. The maximum distance allows for a tailwind.</summary>
    private void CheckWalking()
    {
        var startX = Hero.Position2D.X;
        // Walks towards the farther border, so that no wall stops the hero: between 10 and 30, a
        // hero at 12 goes right and one at 25 goes left.
        _world.Press(startX < (Battle.FightBounds.Left + Battle.FightBounds.Right) / 2 ? Key.D : Key.A, 20);
        Assert.InRange(MathF.Abs(Hero.Position2D.X - startX), 0.5f, 6);
        // Lets the hero come to rest, since his velocity and animation are compared next.
        _world.Step(40);
    }

    /// <summary>Checks that the hero can jump, attack and use each skill.</summary>
    private void CheckAttacks()
    {
        _world.Press(Key.Space, 6);
        Assert.False(Hero.State.IsGrounded);
        _world.Step(90);
        _world.Press(Key.Z, 3);
        Assert.True(Hero.State.IsAttacking);
        _world.Step(60);
        foreach (var skill in SkillKeys)
        {
            // Otherwise the cooldown from an earlier use could block the skill.
            Hero.PlayerActionController.EndCooldowns();
            _world.Press(skill, 3);
            Assert.True(Hero.State.IsUsingSkill);
            _world.StepUntil(() => Hero.State is { IsUsingSkill: false, IsGrounded: true });
            _world.Step(20);
        }
    }

    /// <summary>
    /// The caller lets even seeds win and odd ones lose, except that survival is lost despite its
    /// even seed 12. The winning side's opponents are hit once a second until the fight is over, as
    /// a new form or a revival can prolong it.
    /// </summary>
    private void EndBattle(bool isWon)
    {
        // Takes away the beginners' unlimited revives, without which a defeat becomes final.
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.CompletedStep;
        // Heroes who are to win stay immortal, as opponents may still hit them.
        if (!isWon) foreach (var hero in Battle.PlayerTeam.Heroes) hero.Statuses.Release(this);
        for (var second = 0; second < 150 && !Battle.IsFightInactive; second++)
        {
            foreach (var unit in isWon ? Battle.Opponents.ToList() : [.. Battle.PlayerTeam.Heroes]) Kill(unit);
            _world.Step(60);
        }
        Assert.Equal((true, isWon), (Battle.IsFightInactive, Battle.HasWon));
        // Either a result has paused the game or the battle scene is already gone. The null check
        // in the next line covers the second case.
        _world.StepUntil(() => ManagerModeBase.Instance is null || GameApp.IsPaused);
        ManagerModeBase.Instance?.ReturnToHub();
        _world.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.SceneDemo));
        // Neither the pause nor slow motion may carry over into the hub.
        Assert.Equal((false, 1f), (GameApp.IsPaused, World.Time.Scale.Value));
    }

    private static string DescribeAppearance(PlayerController hero)
    {
        // Small deviations are tolerated by turning measurements into yes or no: a figure counts
        // as tilted from about 1.6 degrees, where W falls below 0.9999, and the pet only has to be
        // within 8 units. HitImmune is masked out of the statuses because EndAllFights has
        // requested it for the heroes.
        var (skeleton, figure, pet) = (hero.SkeletonAnimation, hero.LinksHelperPlayer.AnimationContainer.Transform, hero.PetController!);
        return string.Join('\n', [
            $"plays {string.Join('/', Enumerable.Range(0, 5).Select(skeleton.CurrentAnimation))} at {skeleton.TimeScale} in {skeleton.Color} {skeleton.Alpha}",
            $"leaves shapes {skeleton.Object.Get<AfterImages>() is { IsEmitting: true }}",
            $"held {hero.Statuses.Has((UnitStatus)1023 & ~UnitStatus.HitImmune)}",
            $"free {hero.CanTurn} {hero.CanAttackInAir} {hero.CanPlayIdle} {hero.HitReaction.IsOver} {hero.Links.HitCollider!.Enabled}",
            $"moves {hero.Movement.WalkVelocity} {hero.Movement.Velocity.X:0.00} {hero.Movement.HasForce(ForceAxis.X)} {hero.Movement.HasForce(ForceAxis.Y)}",
            $"tilted {figure.LocalRotation.W < 0.9999f} shifted {figure.LocalPosition.Length() > 0.01f}",
            $"pet {pet.Object.IsActive} {Vector2.Distance(pet.Unit.Position2D, hero.Position2D) < 8}",
            $"time {World.Time.Scale.Value}",
        ]);
    }

    /// <summary>All stats except health, and the active effects.</summary>
    private static string DescribeStats(PlayerController hero) =>
        string.Join(", ", [
            .. Enum.GetValues<StatType>().Where(stat => stat != StatType.Health).Select(stat => $"{stat} {hero.Stats.StatCollection.GetValue(stat):0.###}"),
            .. hero.EffectManager.Effects.Select(effect => effect.Id),
        ]);
}
