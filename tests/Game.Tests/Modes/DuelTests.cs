/*
 * Runs whole arena duels in a simulated game world and checks their rules, the camera and the AI.
 * A test sets _opponent first if the sides should differ, then calls StartDuel, which loads the
 * arena and waits for the new battle. From then on it reads that battle through Duel, places
 * heroes or sets their health directly, and advances time with _world.Step or StepUntil. Tests
 * that need a calm opponent set AreAIHeroesPassive, and several tests of the AI clear it again
 * once the heroes are in place. Dispose fails a test whose world has logged a problem.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Arena duels between heroes.</summary>
public sealed class DuelTests : IDisposable
{
    /// <summary>X position of a ledge in the arena.</summary>
    private const float LedgeX = 3.6f;

    /// <summary>
    /// xUnit creates an instance of this class for each test case, so the world and _opponent start
    /// fresh every time.
    /// </summary>
    private readonly GameWorld _world = new();

    /// <summary>Opponent of the next duel. Null for a copy of the player's own team.</summary>
    private TeamData? _opponent;

    /// <summary>
    /// Field initializers run before this body, so the world already exists when the language is
    /// set.
    /// </summary>
    public DuelTests() => LanguageManager.Instance.SetLanguage(LanguageType.English);

    /// <summary>
    /// Reads the current battle anew on each use, so it follows the latest StartDuel. Before the
    /// first StartDuel there may be no battle to read.
    /// </summary>
    private static ManagerPVPMode Duel => (ManagerPVPMode)ManagerModeBase.Instance!;

    public void Dispose()
    {
        // Checked before the world is disposed, so problems logged at any time in the test count,
        // even if its own asserts passed.
        Assert.Empty(_world.LoggedProblems);
        _world.Dispose();
    }

    /// <summary>
    /// The AI plays both sides with the same hero, one at the highest rank and one at the lowest. Duels have to end
    /// before the time limit. The highest rank wins 93 % of them, so it loses 13 of the first 32 only once in ten
    /// million runs.
    /// </summary>
    [Fact]
    public void HighestRankBeatsLowestRank()
    {
        var (won, lost, seconds) = (0, 0, 0);
        // Ends at 20 wins or 13 losses of the highest rank, whichever comes first. The longest run
        // is 19 wins and 12 losses plus one deciding duel, 32 in all.
        while (won < 20 && lost < 13)
        {
            // The remainder picks the hero and the quotient counts full rounds through all heroes.
            // The sides swap ranks after each round, so an advantage of the player's side doesn't
            // distort the result.
            var (duel, id) = Math.DivRem(won + lost, PlayerHeroes.PlayableCount);
            var hasPlayerHighestRank = duel % 2 == 0;
            StartDuel(CreateTrainedHero(id));
            var (playerHero, opponentHero) = (Duel.PlayerTeam.CurrentHero, Duel.OpponentTeam.CurrentHero);
            // Both controllers are replaced, so the player's hero is played by the AI too. Each
            // gets the table of its rank, 7 or 0, for the same hero.
            Duel.AIControllers[playerHero] = new BotController(playerHero, Duel.OpponentTeam, GameAssetPaths.HeroAIData.Get(hasPlayerHighestRank ? 7 : 0, id));
            Duel.AIControllers[opponentHero] = new BotController(opponentHero, Duel.PlayerTeam,
                GameAssetPaths.HeroAIData.Get(hasPlayerHighestRank ? 0 : 7, id));
            while (!Duel.IsFightInactive) World.RunFrame(draw: false);
            seconds += Duel.FightSeconds;
            // A victory of the player counts for the highest rank only if the player has it. If
            // the opponent has it, HasWon must be false to count.
            if (Duel.HasWon == hasPlayerHighestRank) won++;
            else lost++;
        }
        Assert.Equal(20, won);
        // Integer average over all duels played. The lower limit also catches duels that end
        // almost at once.
        Assert.InRange(seconds / (won + lost), 10, 90);
    }

    /// <summary>If the camera can't show both heroes, it shows the player's.</summary>
    [Theory]
    [InlineData(9, true)]
    [InlineData(28, false)]
    public void CameraShowsBothHeroesOrAtLeastThePlayers(float distance, bool isOpponentVisible)
    {
        StartDuel(heroes: 1);
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        var (playerHero, opponentHero) = (Duel.PlayerTeam.CurrentHero, Duel.OpponentTeam.CurrentHero);
        // The heroes are placed only once both can be controlled, so that their entrance doesn't
        // interfere with the positions.
        _world.StepUntil(() => playerHero.State.IsControlled && opponentHero.State.IsControlled);
        // The player stands 2 units from the left end of the map and the opponent 9 or 28 units
        // further right. GroundAt supplies a point on the ground for each X.
        playerHero.SetPosition(new Vector3(Duel.Map.GroundAt(Duel.Map.MapLeft + 2), 0));
        opponentHero.SetPosition(new Vector3(Duel.Map.GroundAt(Duel.Map.MapLeft + 2 + distance), 0));
        // Gives the camera time to settle before its view is read.
        _world.Step(240);
        var view = World.Painter.MainCamera!.View;
        Assert.Equal((true, isOpponentVisible), (view.Contains(playerHero.Middle), view.Contains(opponentHero.Middle)));
    }

    /// <summary>At the time limit, the side with the greater fraction of its health wins. A draw is a victory for the player.</summary>
    [Theory]
    [InlineData(0.5f, 0.4f, true)]
    [InlineData(0.5f, 0.5f, true)]
    [InlineData(0.3f, 0.4f, false)]
    public void HealthDecidesAtTimeLimit(float playerHealth, float opponentHealth, bool isWin)
    {
        // Shortens the time limit from 120 seconds to 1 by editing the config text as it is read.
        // It must be set before StartDuel, which prepares the battle. Other files get null, so
        // their text isn't replaced.
        World.Assets.TextOverride = file => file == "conf/arena/config/arena_config.csv"
            ? File.ReadAllText(Path.Combine(TestWorld.ContentFolder, file)).Replace(",120,", ",1,")
            : null;
        StartDuel(heroes: 2);
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        // All heroes of a side get the same fraction, so the side as a whole has that fraction
        // too, whatever the health of each hero.
        foreach (var hero in Duel.PlayerTeam.Heroes) hero.Stats.Health.SetFraction(playerHealth);
        foreach (var hero in Duel.OpponentTeam.Heroes) hero.Stats.Health.SetFraction(opponentHealth);
        _world.StepUntil(() => Duel.DisplayedSeconds == 0);
        Assert.True(Duel.IsFightInactive);
        // FightSeconds must be 1, which also proves that the shortened limit was used.
        Assert.Equal((isWin, 1), (Duel.HasWon, Duel.FightSeconds));
    }

    /// <summary>Heroes have several times their usual health in a duel. The shield of their gear has to grow with it.</summary>
    [Fact]
    public void ShieldScalesWithHealthInDuel()
    {
        var record = new PlayerHero(0) { Level = 10 };
        // Fills slots 2 to 7 with one piece each. The Id combines slot and piece, so slot 2 gets
        // 2005 and slot 7 gets 7005.
        for (var slot = 2; slot <= 7; slot++) record.Equipment[slot] = new EquipmentPiece { Id = slot * 1000 + 5 };
        StartDuel(record);
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        var hero = Duel.PlayerTeam.CurrentHero;
        _world.StepUntil(() => hero.State.IsControlled);
        // Leaves the hero at 0.3 of its health. The hit that follows is worth 0.2 of the maximum,
        // so without a shield the fraction would drop towards 0.1. It has to stay at 0.3, which
        // means that the shield takes the whole hit.
        hero.Stats.ReduceHealth(0.7f * hero.Stats.Health.Max);
        var damage = HeroBattle.CreateDamage(0.2f * hero.Stats.Health.Max);
        hero.HitReceiver.Receive(new AttackerDamage { DamageModifiers = [damage] });
        Assert.Equal(0.3f, hero.Stats.Health.Fraction, 0.001f);
    }

    /// <summary>The active heroes of both sides die at the same time. They are replaced until no heroes are left.</summary>
    [Fact]
    public void DeathTogetherWithLastOpponentIsOneVictory()
    {
        var results = new List<bool>();
        StartDuel(heroes: 2);
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        // Collects each result that is signalled, so that a second signal or a defeat would show
        // up in the final comparison.
        ArenaSignals.DuelEnded.Listen(Duel, results.Add);
        // The first round leaves one hero on each side, the second none. Only then may the fight
        // become inactive.
        for (var remainingHeroes = 1; remainingHeroes >= 0; remainingHeroes--)
        {
            PlayerController[] dyingHeroes = [Duel.PlayerTeam.CurrentHero, Duel.OpponentTeam.CurrentHero];
            _world.StepUntil(() => Array.TrueForAll(dyingHeroes, hero => hero.State.IsControlled));
            // Both die before the next step, the player's hero first. Even in the last round, when
            // the player's team is empty for a moment before the opponent's, the result must be a
            // victory.
            foreach (var hero in dyingHeroes)
            {
                hero.Stats.Health.SetFraction(0);
                hero.OnDead(default);
            }
            _world.Step();
            Assert.Equal((remainingHeroes, remainingHeroes, remainingHeroes == 0),
                (Duel.PlayerTeam.AliveCount, Duel.OpponentTeam.AliveCount, Duel.IsFightInactive));
        }
        // The test ends here, as the menu that follows needs a server.
        _world.StepUntil(() => results.Count > 0);
        // Exactly one result, and it is a victory.
        Assert.Equal([true], results);
    }

    /// <summary>The AI has the same rules as the player: a dead hero is replaced, and a busy one can't be switched.</summary>
    [Fact]
    public void AISwitchesHeroesByPlayersRules()
    {
        StartDuel(CreateTrainedHero(0), CreateTrainedHero(1));
        var (first, second) = (Duel.OpponentTeam.CurrentHero, Duel.OpponentTeam.OtherHero);
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        // Refused because the countdown is still running. The next two refusals come from being in
        // the air and from using a skill.
        Assert.False(Duel.OpponentSwitcher.Switch(useSwitchSkill: true));
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        first.PlayerActionController.Jump.Execute();
        // A jump needs some frames to lift the hero off the ground, so the test waits until it
        // has.
        _world.StepUntil(() => !first.State.IsGrounded);
        Assert.False(Duel.OpponentSwitcher.Switch(useSwitchSkill: true));
        _world.StepUntil(() => first.State.IsGrounded);
        Assert.True(first.PlayerActionController.UseSkill(SkillSlot.Skill1));
        Assert.False(Duel.OpponentSwitcher.Switch(useSwitchSkill: true));

        // SwitchAIHero waits for the skill to end and the cooldown to pass. Right after the
        // entrance, another switch must still be refused.
        SwitchAIHero(first, second);
        Assert.False(Duel.OpponentSwitcher.Switch(useSwitchSkill: true));
        SwitchAIHero(second, first);
        first.Stats.Health.SetFraction(0);
        first.OnDead(default);
        // No step lies between the death and this check: the replacement comes at once, in OnDead,
        // and the duel goes on.
        Assert.Equal((second, false), (Duel.OpponentTeam.CurrentHero, Duel.IsFightInactive));
        // The replacement is free to act here, but its partner is dead, so there is nobody to
        // switch to.
        _world.StepUntil(() => second.State is { IsControlled: true, IsUsingSkill: false });
        Assert.False(Duel.OpponentSwitcher.Switch(useSwitchSkill: true));
    }

    /// <summary>
    /// A projectile that homes in on a hero has to go on to the one who takes its place.
    /// </summary>
    [Fact]
    public void HomingProjectileFollowsSwitchedHero()
    {
        StartDuel(heroes: 2);
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        var (first, second) = (Duel.OpponentTeam.CurrentHero, Duel.OpponentTeam.OtherHero);
        // Starts 8 units to the left of the target at the same height, so its flight is level at
        // first. An upward direction can only come from following the second hero, who is moved 6
        // units up.
        var projectile = BattleFx.Instance.Play("effects/pet/fireball", first.Middle - new Vector2(8, 0)).Get<Bullet>()!;
        projectile.Fly(first.Middle, target: first);
        Assert.True(Duel.OpponentSwitcher.Switch(useSwitchSkill: false));
        second.SetPosition(second.Transform.Position + new Vector3(0, 6, 0));
        _world.Step(10);
        Assert.True(projectile.GetMoveDirection().Y > 1);
    }

    /// <summary>Both sides can look the same, so a marker floats above the player's heroes.</summary>
    [Fact]
    public void OnlyPlayersHeroesHaveMarker()
    {
        StartDuel(heroes: 2);
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        Assert.All(Duel.PlayerTeam.Heroes, hero => Assert.True(hero.PlayerTag!.ActiveSelf));
        Assert.All(Duel.OpponentTeam.Heroes, hero => Assert.False(hero.PlayerTag!.ActiveSelf));
    }

    /// <summary>
    /// The crown is a child object of the hero. The player's side has no VIP data in this test and
    /// must not wear one in either case.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OpponentShowsVipCrownIfEnabled(bool isShown)
    {
        _opponent = new TeamData { Heroes = [CreateTrainedHero(1)], PurchaseVipLevel = 5, ShowsPurchaseVip = isShown };
        StartDuel(heroes: 1);
        _world.Step(2);
        Assert.Equal((false, isShown), (WearsCrown(Duel.PlayerTeam), WearsCrown(Duel.OpponentTeam)));

        static bool WearsCrown(BattleTeam side) => side.CurrentHero.Object.Child("animationContainer/crown_2") is not null;
    }

    /// <summary>Each Elo rating has a rank, and the AI uses the table of that rank.</summary>
    [Theory]
    [InlineData(-5, 0, -1)]
    [InlineData(1039, 0, 0)]
    [InlineData(1040, 1, 1)]
    [InlineData(3299, 6, 6)]
    [InlineData(3300, 7, 7)]
    public void EveryEloRatingHasARank(int elo, int rank, int expectedTable)
    {
        // The two lookups differ below the lowest rating: for -5 the display falls back to rank 0,
        // while the table of ranks gives -1. At the borders they agree, as 1039 is still rank 0
        // and 1040 is rank 1.
        Assert.Equal((rank, expectedTable), (ArenaRankDisplay.GetRank(elo)!.Number, AssetPaths.ArenaRanks.Get()!.GetRankNumber(elo)));
        // The AI must also cope with -5, where it gets the table of rank 0. Same compares
        // references, so both ways have to return one shared table. Their arguments come in
        // opposite order.
        Assert.Same(GameAssetPaths.HeroAIData.Get(rank, 3), BotController.GetTable(3, elo));
        Assert.All(Enumerable.Range(0, 3400), points => Assert.NotNull(ArenaRankDisplay.GetRank(points)));
    }

    /// <summary>Attacks in the air delay the landing, but must not prevent it.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(7)]
    public void RepeatedAirAttacksDoNotPreventLanding(int heroId)
    {
        StartDuel(heroes: 1, first: heroId);
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        var hero = Duel.PlayerTeam.CurrentHero;
        hero.PlayerActionController.Jump.Execute();
        // Lets the hero leave the ground. Otherwise the loop would end at once, as it stops when
        // the hero is grounded.
        _world.Step(10);
        // Attacks in each frame for at most 360 frames, about 6 seconds, which bounds the test if
        // the hero never lands.
        for (var frame = 0; frame < 6 * 60 && !hero.State.IsGrounded; frame++)
        {
            hero.PlayerActionController.StartAttack();
            _world.Step();
        }
        Assert.True(hero.State.IsGrounded);
    }

    /// <summary>Heroes who leap, from the ledge or up through it, have to come down below it. Only Zezozir stays where she is.</summary>
    [Theory]
    [InlineData(0, SkillSlot.Skill1, 1.6f, false)]
    [InlineData(0, SkillSlot.Skill1, 1.6f, true)]
    [InlineData(3, SkillSlot.Skill3, 1.6f, false)]
    [InlineData(7, SkillSlot.Skill3, 4, false)]
    [InlineData(4, SkillSlot.Skill1, 1.6f, true)]
    public void SkillsHitOpponentBelowLedge(int heroId, SkillSlot skill, float distance, bool isHeroOnLedge)
    {
        StartDuel(CreateTrainedHero(heroId));
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        var (hero, opponentHero) = (Duel.PlayerTeam.CurrentHero, Duel.OpponentTeam.CurrentHero);
        // Kept from before the teleport, as the height of the ground. The opponent is placed at
        // this height, and the end of the skill is compared with it.
        var position = hero.Transform.Position;
        // The distance is measured to the left of the ledge's X, so 1.6 puts the hero at 2 and 4
        // puts it at -0.4. Height 0 is above the ledge, and the hero drops onto it in the steps
        // that follow.
        hero.Transform.Teleport(new Vector3(LedgeX - distance, isHeroOnLedge ? 0 : position.Y, 0));
        opponentHero.Transform.Teleport(position with { X = LedgeX });
        _world.Step(40);
        Assert.True(hero.PlayerActionController.UseSkill(skill));
        _world.StepUntil(() => !hero.State.IsUsingSkill);
        // Any loss of at least 1 % counts as a hit.
        Assert.InRange(opponentHero.Stats.Health.Fraction, 0, 0.99f);
        // Hero 4 must end more than 1 unit above the ground, all others at most that far.
        Assert.Equal(heroId == 4, hero.Position2D.Y > position.Y + 1);
    }

    /// <summary>The AI dashes out of corners, so it has to know where the arena ends.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void FightBoundsEndAtInvisibleBoundaries(int side)
    {
        StartDuel(heroes: 1);
        var (hero, bounds) = (Duel.PlayerTeam.CurrentHero, Duel.FightBounds);
        // Tries to go 50 units, so that only a collision can end the move. The hero must then
        // stand within the bounds, no more than 0.6 units from their edge, which leaves room for
        // its own width.
        hero.Movement.MoveWithCollisions(new Vector2(side * 50, 0));
        Assert.InRange(side < 0 ? hero.Position2D.X - bounds.Left : bounds.Right - hero.Position2D.X, 0, 0.6f);
    }

    /// <summary>Attacks from the ledge miss an opponent below it, so the AI has to come down.</summary>
    [Fact]
    public void AILeavesLedgeToReachOpponent()
    {
        StartDuel(CreateTrainedHero(3));
        var (hero, opponentHero) = (Duel.PlayerTeam.CurrentHero, Duel.OpponentTeam.CurrentHero);
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        hero.Transform.Teleport(hero.Transform.Position with { X = LedgeX });
        // The opponent is dropped from height 0 and lands on the ledge, while the player's hero
        // stays on the ground below. The difference of 2 units confirms this before the AI is
        // released.
        opponentHero.Transform.Teleport(opponentHero.Transform.Position with { X = LedgeX, Y = 0 });
        _world.StepUntil(() => opponentHero.State.IsGrounded);
        Assert.True(opponentHero.Position2D.Y > hero.Position2D.Y + 2);
        GameManager.Instance.Cheats.AreAIHeroesPassive = false;
        // This wait is the actual check. Being grounded is part of it, so a jump or a fall past
        // the height isn't enough.
        _world.StepUntil(() => opponentHero.State.IsGrounded && opponentHero.Position2D.Y < hero.Position2D.Y + 2);
    }

    /// <summary>
    /// Every playable hero, once on the ground and once on the ledge, with false and true in that
    /// order.
    /// </summary>
    public static IEnumerable<object[]> StandingOpponents =>
        from heroId in Enumerable.Range(0, PlayerHeroes.PlayableCount) from isOnLedge in (bool[])[false, true] select (object[])[heroId, isOnLedge];

    /// <summary>The opponent doesn't move, on the ground or on a ledge above the AI's hero.</summary>
    [Theory]
    [MemberData(nameof(StandingOpponents))]
    public void AIUsesAllSkillsAgainstStandingOpponent(int heroId, bool isOnLedge)
    {
        // Without _opponent, the AI gets a copy of this team, so heroId also decides which hero
        // the AI plays.
        StartDuel(CreateTrainedHero(heroId));
        var (hero, opponentHero) = (Duel.PlayerTeam.CurrentHero, Duel.OpponentTeam.CurrentHero);
        GameManager.Instance.Cheats.IsHeroInvulnerable = true;
        if (isOnLedge) hero.Transform.Teleport(hero.Transform.Position with { X = LedgeX, Y = 0 });
        // The hero is made immovable only after it has landed, so it stands on the ledge or the
        // ground and not in the air.
        _world.StepUntil(() => hero.State.IsGrounded);
        hero.Statuses.Request(this, UnitStatus.Immovable);
        AssertUsesAllSkills(opponentHero, skillCount: 4, seconds: 60);
    }

    /// <summary>On a ledge, the AI doesn't step back to gain distance. At this level, heroes have only two skills.</summary>
    [Theory]
    [MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void AIUsesSkillsAtOpponentsPositionOnLedge(int heroId)
    {
        StartDuel(CreateTrainedHero(heroId, level: 7));
        GameManager.Instance.Cheats.AreAIHeroesPassive = GameManager.Instance.Cheats.IsHeroInvulnerable = true;
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        var (hero, opponentHero) = (Duel.PlayerTeam.CurrentHero, Duel.OpponentTeam.CurrentHero);
        // Both heroes get the same X, so the distance between them is zero when the AI starts.
        foreach (var unit in (PlayerController[])[hero, opponentHero]) unit.Transform.Teleport(unit.Transform.Position with { X = LedgeX, Y = 0 });
        hero.Statuses.Request(this, UnitStatus.CCImmune);
        _world.StepUntil(() => hero.State.IsGrounded && opponentHero.State.IsGrounded);
        GameManager.Instance.Cheats.AreAIHeroesPassive = false;
        AssertUsesAllSkills(opponentHero, skillCount: 2, seconds: 30);
    }

    /// <summary>
    /// The AI keeps away from an opponent who uses a skill, and approaches otherwise. At the border between the two, it
    /// must not turn round all the time.
    /// </summary>
    [Fact]
    public void AIDoesNotJitterBeforeSkill()
    {
        _opponent = new TeamData { Heroes = [new PlayerHero(0) { Level = 30 }] };
        StartDuel(CreateTrainedHero(2));
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        var (hero, opponentHero) = (Duel.PlayerTeam.CurrentHero, Duel.OpponentTeam.CurrentHero);
        // Placed to the right at the border described above, while the AI is passive and can't
        // move away before the skill starts.
        opponentHero.Transform.Teleport(hero.Transform.Position + new Vector3(5.1f, 0, 0));
        Assert.True(hero.PlayerActionController.UseSkill(SkillSlot.Skill3));
        GameManager.Instance.Cheats.AreAIHeroesPassive = false;
        var (turns, wasFacingLeft) = (0, opponentHero.State.IsFacingLeft);
        while (hero.State.IsUsingSkill)
        {
            _world.Step();
            if (opponentHero.State.IsFacingLeft != wasFacingLeft) turns++;
            wasFacingLeft = opponentHero.State.IsFacingLeft;
        }
        // At least one turn proves that the AI reacts at all, while more than 6 during one skill
        // would be jitter.
        Assert.InRange(turns, 1, 6);
    }

    /// <summary>The way back from the skill ends at the wall.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void AIDodgesSkillOutOfCorner(int side)
    {
        _opponent = new TeamData { Heroes = [new PlayerHero(0) { Level = 30 }] };
        StartDuel(CreateTrainedHero(2));
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        var (hero, opponentHero, bounds) = (Duel.PlayerTeam.CurrentHero, Duel.OpponentTeam.CurrentHero, Duel.FightBounds);
        // The opponent stands 1 unit from the wall and the hero 3 units further inwards. For side
        // -1 these are Left + 1 and Left + 4, for side 1 Right - 1 and Right - 4.
        var cornerX = side < 0 ? bounds.Left + 1 : bounds.Right - 1;
        opponentHero.SetPosition(new Vector3(Duel.Map.GroundAt(cornerX), 0));
        hero.SetPosition(new Vector3(Duel.Map.GroundAt(cornerX - side * 3), 0));
        hero.SetFacingLeft(side < 0);
        _world.Step(5);
        Assert.True(hero.PlayerActionController.UseSkill(SkillSlot.Skill3));
        GameManager.Instance.Cheats.AreAIHeroesPassive = false;
        _world.StepUntil(() => opponentHero.PlayerState.IsDashing);
        // The dash must come while the skill is still running, and lead away from the wall: to the
        // left from the right corner, to the right from the left one.
        Assert.Equal((true, side > 0), (hero.State.IsUsingSkill, opponentHero.State.IsFacingLeft));
    }

    /// <summary>
    /// The AI may add an attack to a dash that brings it closer, but not to one that takes it away.
    /// </summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void AIAttacksOnlyInDashTowardsOpponent(bool isDashTowardsOpponent, int expectedAttacks)
    {
        StartDuel(heroes: 1);
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        var (hero, opponentHero) = (Duel.PlayerTeam.CurrentHero, Duel.OpponentTeam.CurrentHero);
        opponentHero.Transform.Teleport(hero.Transform.Position + new Vector3(2, 0, 0));
        // The opponent stands 2 units to the right of the hero, so facing left means dashing
        // towards it. The dash starts while the AI is passive, which leaves the AI only the
        // decision to attack.
        opponentHero.SetFacingLeft(isDashTowardsOpponent);
        opponentHero.PlayerActionController.Dash.Execute();
        GameManager.Instance.Cheats.AreAIHeroesPassive = false;
        _world.StepUntil(() => !opponentHero.PlayerState.IsDashing);
        Assert.Equal(expectedAttacks, opponentHero.PlayerActionController.DashAttackUseCount);
    }

    /// <summary>Otherwise, the hero would stand still in the middle of the opponent's skill.</summary>
    [Fact]
    public void AIMovesAwayFromOpponentAtSamePosition()
    {
        StartDuel(heroes: 1);
        var (hero, opponentHero) = (Duel.PlayerTeam.CurrentHero, Duel.OpponentTeam.CurrentHero);
        opponentHero.Transform.Teleport(hero.Transform.Position);
        var ai = Duel.AIControllers[opponentHero];
        // The action is executed directly, without a step of the world, so the input comes from it
        // alone. At distance zero neither side is away from the target, and the action must choose
        // right, which is 1.
        new BotAction(BotActionType.MovingAwayTarget, 0).Execute(ai);
        Assert.Equal(1, ai.MoveInput);
    }

    /// <summary>
    /// Movement input lasts until it is changed, so the AI has to reset it when it stops deciding.
    /// Each part first waits for the AI to move, or an input of 0 would prove nothing.
    /// </summary>
    [Fact]
    public void AIStopsWhenPassiveAndAtEndOfFight()
    {
        StartDuel(heroes: 1);
        var (hero, opponentHero) = (Duel.PlayerTeam.CurrentHero, Duel.OpponentTeam.CurrentHero);
        _world.StepUntil(() => opponentHero.InputHandler.MoveInput != 0);
        GameManager.Instance.Cheats.AreAIHeroesPassive = true;
        _world.Step(2);
        Assert.Equal(0, opponentHero.InputHandler.MoveInput);
        GameManager.Instance.Cheats.AreAIHeroesPassive = false;
        _world.StepUntil(() => opponentHero.InputHandler.MoveInput != 0);
        hero.Stats.Health.SetFraction(0);
        hero.OnDead(default);
        _world.Step(2);
        Assert.Equal((true, 0), (Duel.IsFightInactive, opponentHero.InputHandler.MoveInput));
    }

    /// <summary>Switches the AI's hero as soon as possible. The new hero is invulnerable until the end of the entrance skill.</summary>
    private void SwitchAIHero(PlayerController leaving, PlayerController entering)
    {
        // All conditions must hold in the same frame, as the switch follows without another step
        // and has to succeed.
        _world.StepUntil(() =>
            leaving.State is { IsControlled: true, IsUsingSkill: false, IsGrounded: true } && Duel.OpponentSwitcher.GetRemainingCooldown() == 0);
        Assert.True(Duel.OpponentSwitcher.Switch(useSwitchSkill: true));
        // The new hero takes over the direction of the old one.
        Assert.Equal((entering, leaving.State.IsFacingLeft, false), (Duel.OpponentTeam.CurrentHero, entering.State.IsFacingLeft, entering.CanTakeHits));
        // The skill may start some frames after the switch. Without this wait, the next one could
        // end before the skill has begun.
        _world.StepUntil(() => entering.State.IsUsingSkill);
        _world.StepUntil(() => !entering.State.IsUsingSkill);
        Assert.Equal((false, true), (leaving.Object.IsActive, entering.CanTakeHits));
    }

    /// <summary>
    /// Polls the skills in each frame and crosses off those in progress, until none is left or the
    /// time is up. A limit of 60 seconds means 3600 steps.
    /// </summary>
    private void AssertUsesAllSkills(PlayerController hero, int skillCount, int seconds)
    {
        // A copy, so that removing entries leaves the hero's own skills untouched.
        var unusedSkills = hero.PlayerActionController.Skills.ToList();
        // Checked first, as a hero with too few skills would otherwise pass too easily.
        Assert.Equal(skillCount, unusedSkills.Count);
        for (var frame = 0; frame < seconds * 60 && unusedSkills.Count > 0; frame++)
        {
            _world.Step();
            unusedSkills.RemoveAll(skill => skill.IsInProgress);
        }
        Assert.Empty(unusedSkills);
    }

    /// <summary>
    /// A hero with the skills that its level unlocks: four at the default level, two at level 7, as
    /// the tests above expect.
    /// </summary>
    private static PlayerHero CreateTrainedHero(int id, int level = 30)
    {
        var hero = new PlayerHero(id) { Level = level };
        hero.LearnUnlockedSkills(AssetPaths.SkillConfig.Get()!);
        return hero;
    }

    /// <summary>
    /// Level 10 heroes with consecutive ids and no skills learned here. For example, heroes: 2
    /// gives ids 0 and 1, and heroes: 1, first: 7 gives only hero 7.
    /// </summary>
    private void StartDuel(int heroes, int first = 0) => StartDuel([.. Enumerable.Range(first, heroes).Select(id => new PlayerHero(id) { Level = 10 })]);

    /// <summary>
    /// Starts a duel of this team, in this order, against _opponent or a copy of the team. It
    /// returns when the fight is active, but the countdown may still run, so tests that need free
    /// movement also wait for SecondsToStart to drop below 0.
    /// </summary>
    private void StartDuel(params List<PlayerHero> team)
    {
        var previousBattle = ManagerModeBase.Instance;
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = team, Formations = { [TypeMode.PVPMode] = team.ConvertAll(hero => hero.HeroId) } };
        // The opponent has to be set before the scene loads, as the battle is created with it.
        BattleParameters.Instance.PrepareArena(_opponent);
        World.Scenes.Load(nameof(SceneName.gameplayPVPMode));
        // A test can start several duels, and the previous battle may still be the current
        // instance at first. The comparison keeps it from ending the wait too early.
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } battle && battle != previousBattle);
    }
}
