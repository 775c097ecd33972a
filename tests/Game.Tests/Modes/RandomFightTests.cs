/*
 * Runs seeded random battles and compares the heroes before and after. A function from the table
 * stores the parameters of a battle and returns its scene; the test then sets the player's team,
 * loads the scene and takes snapshots of looks and stats. Play disturbs the battle frame by frame,
 * ComeToRest clears the arenas, and the current hero, plus a second one if alive, is compared with
 * the snapshots and tried out. An enemy spared until then keeps the battle from being won, and End
 * forces a victory or defeat and returns to the menu. Battle and Hero are read anew at each use,
 * so after a swap they refer to another hero.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>
/// Fuzz test of battles: two heroes with pets get random input, and random events happen to them. Afterwards both have
/// to look and fight as before, and the battle has to end normally.
/// </summary>
public sealed class RandomFightTests : IDisposable
{
    /// <summary>
    /// Now lies in the middle of the event window from 0 to 2 * Now that the test sets up, so the
    /// events are running.
    /// </summary>
    private const int Frames = 1200, Now = 1_000_000;

    /// <summary>
    /// Z and D are listed twice, so each is drawn in 2 of 13 cases and the others in 1 of 13.
    /// Skills has to be initialized before Keys, which spreads it.
    /// </summary>
    private static readonly Key[] Skills = [Key.D1, Key.D2, Key.D3, Key.D4], Keys =
    [
        Key.Z, Key.Z, Key.X, Key.Space, Key.A, Key.D, Key.D, Key.S, Key.Tab, .. Skills
    ];

    /// <summary>
    /// The damage of 1e12 is far above the 1e6 health that Play keeps giving to rivals, so it is
    /// enough for them too.
    /// </summary>
    private static readonly DamageAttacker Fatal = new() { ListModifierDamage = [HeroBattle.CreateDamage(1e12f)] };

    /// <summary>Prepares a battle in each mode, and in the campaign also with each boss and hazard.</summary>
    private static readonly Dictionary<string, Func<SceneName>> Fields = new()
    {
        ["swamp"] = () => Stage(Land.Campaign, 130104),
        ["boss 1"] = () => Stage(Land.Campaign, 130110),
        ["rocks"] = () => Stage(Land.Campaign, 130206),
        ["boss 2"] = () => Stage(Land.Campaign, 130210),
        ["boss 3"] = () => Stage(Land.Campaign, 130310),
        ["gusts"] = () => Stage(Land.Campaign, 230403),
        ["boss 4"] = () => Stage(Land.Campaign, 230410),
        ["boss 5"] = () => Stage(Land.Campaign, 230510),
        ["boss 6"] = () => Stage(Land.Campaign, 230610),
        ["hero's land"] = () => Stage(Land.HeroLands[0], 130105),
        ["event's land"] = () => Stage(Land.ByName("Frozen"), 130208),
        ["tower"] = () => Tower(TowerHelper.FinalFloor),
        ["survival"] = () => Enter(SceneName.gameplaySurvivalMode, hand => hand.SaveDataSurvival(SurvivalBattles.MapId)),
        ["waves"] = () => Enter(SceneName.gameplaySurvival2Mode, hand => hand.SaveDataSurvival2(20)),
        ["dungeon"] = () => Enter(SceneName.gameplayDailyDungeonMode, hand => hand.SaveDataDungeon(1, DifficultLevel.Nightmare, battleId: 0)),
        ["trial"] = () => Enter(SceneName.gameplayBossTrialMode, hand => hand.SaveDataTrialBoss(DifficultLevel.Nightmare, battleId: 0)),
        ["duel"] = () => Enter(SceneName.gameplayPVPMode, hand => hand.SaveDataPVP(new DataUserPlay { ListPlayerHero = [Make(2), Make(5)] })),
        ["guild"] = () => Enter(SceneName.gameplayGuildMode, hand => hand.SaveDataGuildWar(dataId: 1, mapId: 10)),
        ["expedition"] = () => Enter(SceneName.gameplayEventExpeditionMode,
            hand => hand.SaveDataEventExpedition(mapUid: 0, mapRarity: 5, dataId: 1, battleId: 0)),
    };

    private readonly GameWorld _world = new();
    /// <summary>
    /// Keys that are down at the moment. Play uses the set to toggle them, and the test to release
    /// the rest at the end.
    /// </summary>
    private readonly HashSet<Key> _held = [];
    private Random _luck = null!;

    /// <summary>
    /// The seed is the number of rows added so far: "swamp" gets 0, "boss 1" gets 1, "survival"
    /// gets 12. Inserting a place therefore changes the seeds of those after it, and with them
    /// their heroes, input and outcome.
    /// </summary>
    public static TheoryData<string, int> Seeds
    {
        get
        {
            var seeds = new TheoryData<string, int>();
            foreach (var place in Fields.Keys) seeds.Add(place, seeds.Count());
            return seeds;
        }
    }

    private static ManagerModeBase Battle => ManagerModeBase.Instance!;

    /// <summary>
    /// Changes with each swap, so a hero kept in a variable may no longer be the one who gets the
    /// input.
    /// </summary>
    private static PlayerController Hero => Battle.UserInGame.CurrentController;

    /// <summary>Whether heroes can be revived after a defeat.</summary>
    private static bool HasRevival => World.Scenes.Find<ManagerStageMode>() != null;

    public void Dispose() => _world.Dispose();

    [Theory]
    [MemberData(nameof(Seeds))]
    public void NothingOfAFightStays(string place, int seed)
    {
        // With the place's fixed seed, a failing case can be repeated with the same random
        // numbers.
        _luck = new Random(seed);
        GameManager.SetServerTime(Now);
        // Beginners have unlimited revives.
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.STEP_CAMPAIGN12 };
        foreach (var live in (GameEventType[])[LiveEvents.BossTrial.Type, LiveEvents.FrozenLand.Type])
            DataAccountPlayer.PlayerEventTimes.EventTimes[live] = new EventTime { EventType = live, StartTime = 0, EndTime = 2 * Now, DataId = 1, Season = 1 };
        // This only stores parameters and yields the scene's name. Loading has to wait until the
        // player's team is set below.
        var scene = Fields[place]();
        // Both ids stay within 0 to 7, and seed / 8 shifts the partner after eight places: seed 0
        // gives heroes 0 and 1, seed 8 gives 0 and 2, seed 16 gives 0 and 3.
        DataSceneManager.Instance.UserPlayData = new DataUserPlay { ListPlayerHero = [Make(seed % 8), Make((seed + 1 + seed / 8) % 8)] };
        World.Scenes.Load($"{scene}");
        // The snapshots need a hero at rest. Taken during the entrance, they would differ from the
        // state that Settle waits for later.
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false }
            && Hero.State.IsControlled
            && Hero.SpineController.IsAnimIdle
            && !Hero.Statuses.Has(UnitStatus.InputBlocked));
        // One look serves for both heroes, so Look may contain only values that don't depend on
        // who the hero is. Stats differ, and are kept per hero.
        var look = Look(Hero);
        var stats = Battle.UserInGame.Controllers.ToDictionary(hero => hero, Stats);
        var witness = BringWitness();
        for (var frame = 0; frame < Frames; frame++)
        {
            // During a defeat the world goes on without input, so that a revival can take place.
            if (!Battle.IsFinishGame) Play();
            _world.Step();
        }
        // A key still held would move the hero or start attacks while the test waits for rest.
        foreach (var key in _held) _world.Input.Release(key);
        ComeToRest(witness);
        CheckHero();
        if (Battle.UserInGame.NumberAlive > 1)
        {
            // A random swap may have happened shortly before, and this one has to work at the
            // first press of Tab.
            Battle.SwitchPlayer.Reset();
            _world.Press(Key.Tab, 3);
            Settle();
            CheckHero();
        }
        Assert.Empty(_world.Complaints);
        // Survival can only end with a defeat.
        End(witness.DontCountDie = seed % 2 == 0 && scene != SceneName.gameplaySurvivalMode);

        // Strike comes last because its skills would disturb the comparison, while Walk leaves the
        // hero standing again.
        void CheckHero()
        {
            Walk();
            // The pet may have buffed the hero in the meantime.
            Hero.EffectManager.RemoveAllEffect(Hero.PetController!.PetBaseCharacterController.UnitGuid);
            Assert.Equal(look, Look(Hero));
            // Removing the entry also proves the swap: if Tab had no effect, the same hero would
            // be looked up twice and not be found.
            Assert.True(stats.Remove(Hero, out var before));
            Assert.Equal(before, Stats(Hero));
            Strike();
        }
    }

    /// <summary>
    /// The stage object does the handing over itself, so the manager passed by Enter is ignored.
    /// </summary>
    private static SceneName Stage(Land land, int id) => Enter(land.Scene, _ => new LandStage(land, id).SelectForBattle(battleId: 0));

    private static SceneName Tower(int floor) => Enter(SceneName.gameplayTowerMode, hand =>
        hand.SaveDataTower(floor, DifficultLevel.Normal, battleId: 0, season: 1,
            TowerFloors.Of(DifficultLevel.Normal).GetFloor(floor)!.Map));

    private static SceneName Enter(SceneName scene, Action<DataSceneManager> handOver)
    {
        handOver(DataSceneManager.Instance);
        return scene;
    }

    /// <summary>
    /// Hero and pet share the id, so both have to exist for each id used here.
    /// </summary>
    private static PlayerHero Make(int id)
    {
        var hero = TestHeroes.CreateHero(id, level: 50, power: 5000);
        hero.Pets = [new Pet { PetId = id, Level = 20 }];
        return hero;
    }

    /// <summary>Spawns an enemy out of reach, so that the battle can't be won yet.</summary>
    private static EnemyController BringWitness()
    {
        var witness = EnemyController.Spawn(EnemyIdEnum.Walker.Template(), new Vector3(Battle.Map.MapRight, 100, 0), level: 1, isElite: false);
        // With its updates off, the witness stays up there instead of joining the fight.
        witness.TurnOffAllUpdate(true);
        BattleSignals.SpawnEnemy.Post(witness);
        return witness;
    }

    /// <summary>
    /// Each random number is drawn before the state of the battle is looked at, so the draws of a
    /// call depend on the seed alone. In 1200 frames, a chance of 1 in 300 comes up about four
    /// times.
    /// </summary>
    private void Play()
    {
        if (_luck.Next(7) == 0)
        {
            var key = Keys[_luck.Next(Keys.Length)];
            // A drawn key is toggled: it stays down until it is drawn again, which makes long
            // presses and combinations of keys common.
            if (_held.Remove(key)) _world.Input.Release(key);
            else if (_held.Add(key)) _world.Input.Hold(key);
        }
        if (_luck.Next(200) == 0) Hero.PlayerActionController.ResetAllCooldown();
        // Without a revival or a second hero, this death would end the battle for good, and
        // ComeToRest would wait in vain.
        if (_luck.Next(300) == 0 && (HasRevival || Battle.UserInGame.NumberAlive > 1)) Kill(Hero);
        if (_luck.Next(400) == 0 && !Hero.State.IsDead) Hero.SetPosition(Hero.Transform.Position with { Y = Holes.FallLimitY - 1 });
        if (_luck.Next(200) == 0) Battle.SwitchPlayer.Switch(useSwitchSkill: false);
        if (_luck.Next(50) == 0) World.Scenes.Find<CustomCinematic>()?.SkipCinematic();
        // Moving a hero in the middle of a jump or skill would be a jump in position that play
        // doesn't produce, hence the conditions.
        if (_luck.Next(20) == 0 && Battle.AreEnteredArenasCleared && Hero.State is { IsGrounded: true, IsControlled: true, IsSkill: false }) GoOn();
        // Damage must not add up over the frames, so that heroes die when Kill or a fall says so
        // and rivals survive ordinary hits.
        if (!Hero.State.IsDead) Hero.Stat.SetFullHp();
        foreach (var rival in Battle.UserAIInGame.Controllers) rival.Stat.SetNewValueToHealth(1e6f);
    }

    /// <summary>
    /// Does nothing to units that are inactive, can't be hit or are in a show. Callers who need a
    /// death therefore repeat the call once per second.
    /// </summary>
    private static void Kill(BaseCharacterController unit)
    {
        if (unit.Object.IsActive && unit.CanTakeHits && !unit.IsShowTime) unit.TakeDamage.Execute(Fatal);
    }

    /// <summary>Starts with the last arena, where bosses are.</summary>
    private static void GoOn()
    {
        // Repeated calls work backwards through the zones not yet started, and do nothing when
        // none is left. The hero lands on the ground, 3 units inside the left edge.
        if (Battle.Zones.FindLast(zone => !zone.IsStarted).OrNull() is { } next) Hero.SetPosition(new Vector3(Battle.Map.GroundAt(next.Arena.Left + 3), 0));
    }

    /// <summary>Ends the fights in all arenas. Otherwise a skill could carry the hero into a new fight.</summary>
    private void ComeToRest(EnemyController witness)
    {
        // The random phase may have ended during a defeat, so the revival has to come first.
        _world.StepUntil(() => !Battle.IsFinishGame);
        foreach (var zone in Battle.Zones) zone.GetExtraWave = _ => null;
        // The request is made in the name of this test, and End releases it under the same name if
        // the heroes are to lose.
        foreach (var hero in Battle.UserInGame.Controllers) hero.Statuses.Request(this, UnitStatus.Immortal);
        var seconds = 0;
        do
        {
            // Fails after 150 rounds of 60 frames instead of looping forever over a zone that
            // doesn't finish.
            Assert.True(seconds++ < 150);
            if (Battle.AreEnteredArenasCleared) GoOn();
            // Going back to 0 in each round keeps the time spent on clearing from counting in the
            // battle.
            Battle.SetClock(0);
            // The list is copied because deaths can change it during the loop. Sparing the witness
            // keeps the battle open.
            foreach (var enemy in Battle.Enemies.ToList()) if (enemy != witness) Kill(enemy);
            _world.Step(60);
        }
        while (!Battle.Zones.TrueForAll(zone => zone.IsFinish));
        Settle();
    }

    /// <summary>Waits until the hero's action and all temporary effects are over.</summary>
    private void Settle()
    {
        _world.Step(150);
        // An effect with duration 0 is treated as lasting, so it isn't waited for and has to match
        // the snapshot instead.
        _world.StepUntil(() => Hero.State is { IsControlled: true, IsSkill: false, IsGrounded: true }
            && Hero.EffectManager.Effects.All(effect => effect.Duration == 0));
    }

    /// <summary>Checks that the hero can walk. The maximum distance allows for a tailwind.</summary>
    private void Walk()
    {
        var from = Hero.Position2D.X;
        // Walking towards the middle of the bounds leaves enough room, so that an edge can't stop
        // the hero and fail the test.
        _world.Press(from < (Battle.FightBounds.Left + Battle.FightBounds.Right) / 2 ? Key.D : Key.A, 20);
        Assert.InRange(MathF.Abs(Hero.Position2D.X - from), 0.5f, 6);
        _world.Step(40);
    }

    /// <summary>Checks that the hero can jump, attack and use each skill.</summary>
    private void Strike()
    {
        _world.Press(Key.Space, 6);
        Assert.False(Hero.State.IsGrounded);
        _world.Step(90);
        _world.Press(Key.Z, 3);
        Assert.True(Hero.State.IsAttack);
        _world.Step(60);
        foreach (var skill in Skills)
        {
            // The random phase or the hero's previous check may have used the skill, and a
            // cooldown would look like a broken skill.
            Hero.PlayerActionController.ResetAllCooldown();
            _world.Press(skill, 3);
            Assert.True(Hero.State.IsSkill);
            // The next key counts only if the hero is free again, and some skills end in the air.
            _world.StepUntil(() => Hero.State is { IsSkill: false, IsGrounded: true });
            _world.Step(20);
        }
    }

    private void End(bool isWon)
    {
        // Ends the beginners' unlimited revives, so that a defeat is final.
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.STEP_COMPLETE;
        // Heroes who are to win stay immortal, as opponents may still hit them.
        if (!isWon) foreach (var hero in Battle.UserInGame.Controllers) hero.Statuses.Release(this);
        for (var second = 0; second < 150 && !Battle.IsFinishGame; second++)
        {
            foreach (var unit in isWon ? Battle.Opponents.ToList() : [.. Battle.UserInGame.Controllers]) Kill(unit);
            _world.Step(60);
        }
        Assert.Equal((true, isWon), (Battle.IsFinishGame, Battle.IsWinGame));
        // A battle may leave by itself or pause for its result. In the second case the test has to
        // go back to the menu itself.
        _world.StepUntil(() => ManagerModeBase.Instance is null || GameApp.IsGamePause);
        ManagerModeBase.Instance?.BackMenu();
        _world.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.SceneDemo));
        Assert.Equal((false, 1f), (GameApp.IsGamePause, World.Time.Scale.Value));
    }

    private static string Look(PlayerController hero)
    {
        var (skeleton, figure, pet) = (hero.SkeletonAnimation, hero.LinksHelperPlayer.AnimationContainer.Transform, hero.PetController!);
        // As text, a failed comparison shows which line differs. Tilt and shift are compared with
        // thresholds, so that slight swaying doesn't count: W below 0.9999 means more than about
        // 1.6 degrees. Immortal is left out because ComeToRest requests it after the first look.
        return string.Join('\n', [
            $"plays {string.Join('/', Enumerable.Range(0, 5).Select(skeleton.CurrentAnimation))} at {skeleton.TimeScale} in {skeleton.Color} {skeleton.Alpha}",
            $"leaves shapes {skeleton.Object.Get<AfterImages>() is { IsEmitting: true }}",
            $"held {hero.Statuses.Has((UnitStatus)1023 & ~UnitStatus.Immortal)}",
            $"free {hero.CanFlip} {hero.CanAirAtk} {hero.IsCanChangeToIdle} {hero.HitReaction.IsOver} {hero.LinksHelper.AnimationCollider!.Enabled}",
            $"moves {hero.Movement.MoveInput} {hero.Movement.MoveVelocity.X:0.00} {hero.Movement.HaveForce(ForceType.X)} {hero.Movement.HaveForce(ForceType.Y)}",
            $"tilted {figure.LocalRotation.W < 0.9999f} shifted {figure.LocalPosition.Length() > 0.15f}",
            $"pet {pet.Object.IsActive} {Vector2.Distance(pet.PetBaseCharacterController.Position2D, hero.Position2D) < 8}",
            $"time {World.Time.Scale.Value}",
        ]);
    }

    /// <summary>All stats except health, and the active effects.</summary>
    private static string Stats(PlayerController hero) =>
        string.Join(", ", [
            .. Enum.GetValues<StatType>().Where(stat => stat != StatType.Health).Select(stat => $"{stat} {hero.Stat.StatCollection.GetValue(stat):0.###}"),
            .. hero.EffectManager.Effects.Select(effect => effect.EffectTypeId),
        ]);
}
