using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Arena duels between heroes.</summary>
public sealed class DuelTests : IDisposable
{
    private readonly GameWorld _world = new();

    /// <summary>Opponent of the next duel. Null for a copy of the player's own team.</summary>
    private DataUserPlay? _opponent;

    public DuelTests() => LanguageManager.Instance.SetLanguage(LanguageType.English);

    private static ManagerPVPMode Duel => (ManagerPVPMode)ManagerModeBase.Instance!;

    public void Dispose()
    {
        Assert.Empty(_world.Complaints);
        _world.Dispose();
    }

    /// <summary>
    /// The AI plays both sides with the same hero, one at the highest rank and one at the lowest. Duels have to end
    /// before the time limit. The highest rank wins 93 % of them, so it loses 13 of the first 32 only once in ten
    /// million runs.
    /// </summary>
    [Fact]
    public void MastersBeatBeginners()
    {
        var (won, lost, seconds) = (0, 0, 0);
        while (won < 20 && lost < 13)
        {
            var (duel, id) = Math.DivRem(won + lost, PlayerHeroes.PlayableCount);
            var isOwnMaster = duel % 2 == 0;
            Begin(Train(id));
            var (own, other) = (Duel.UserInGame.CurrentController, Duel.UserAIInGame.CurrentController);
            Duel.AIControllers[own] = new PlayerAIController(own, Duel.UserAIInGame, GameLoaders.HeroAIData.Get(isOwnMaster ? 7 : 0, id));
            Duel.AIControllers[other] = new PlayerAIController(other, Duel.UserInGame, GameLoaders.HeroAIData.Get(isOwnMaster ? 0 : 7, id));
            while (!Duel.IsFinishGame) World.Frame(draw: false);
            seconds += Duel.TotalTimePlay;
            if (Duel.IsWinGame == isOwnMaster) won++;
            else lost++;
        }
        Assert.Equal(20, won);
        Assert.InRange(seconds / (won + lost), 10, 90);
    }

    /// <summary>If the camera can't show both heroes, it shows the player's.</summary>
    [Theory]
    [InlineData(9, true)]
    [InlineData(28, false)]
    public void BothAreSeenOrAtLeastThePlayer(float apart, bool isOtherSeen)
    {
        Begin(heroes: 1);
        GameManager.Instance.Cheats.IsCheatPlayerAIStopAction = true;
        var (own, other) = (Duel.UserInGame.CurrentController, Duel.UserAIInGame.CurrentController);
        _world.StepUntil(() => own.State.IsControlled && other.State.IsControlled);
        own.SetPosition(new Vector3(Duel.Map.GroundAt(Duel.Map.MapLeft + 2), 0));
        other.SetPosition(new Vector3(Duel.Map.GroundAt(Duel.Map.MapLeft + 2 + apart), 0));
        _world.Step(240);
        var view = World.Painter.MainCamera!.View;
        Assert.Equal((true, isOtherSeen), (view.Contains(own.Middle), view.Contains(other.Middle)));
    }

    /// <summary>At the time limit, the side with the greater fraction of its health wins. A draw is a victory for the player.</summary>
    [Theory]
    [InlineData(0.5f, 0.4f, true)]
    [InlineData(0.5f, 0.5f, true)]
    [InlineData(0.3f, 0.4f, false)]
    public void TheClockDecides(float playerHealth, float opponentHealth, bool isWin)
    {
        World.Assets.TextOverride = file => file == "conf/arena/config/arena_config.csv"
            ? File.ReadAllText(Path.Combine(TestWorld.ContentFolder, file)).Replace(",120,", ",1,")
            : null;
        Begin(heroes: 2);
        GameManager.Instance.Cheats.IsCheatPlayerAIStopAction = true;
        foreach (var hero in Duel.UserInGame.Controllers) hero.Stat.Health.SetPercent(playerHealth);
        foreach (var hero in Duel.UserAIInGame.Controllers) hero.Stat.Health.SetPercent(opponentHealth);
        _world.StepUntil(() => Duel.IsFinishGame);
        Assert.Equal(isWin, Duel.IsWinGame);
    }

    /// <summary>Heroes have several times their usual health in a duel. The shield of their gear has to grow with it.</summary>
    [Fact]
    public void AShieldHoldsItsShareInADuel()
    {
        var record = new PlayerHero(0) { Level = 10 };
        for (var slot = 2; slot <= 7; slot++) record.Equipment[slot] = new PlayerEquipment { Id = slot * 1000 + 5 };
        Begin(record);
        GameManager.Instance.Cheats.IsCheatPlayerAIStopAction = true;
        var hero = Duel.UserInGame.CurrentController;
        _world.StepUntil(() => hero.State.IsControlled);
        hero.Stat.ReduceHealth(0.7f * hero.Stat.Health.Max);
        var blow = HeroBattle.CreateDamage(0.2f * hero.Stat.Health.Max);
        hero.TakeDamage.Execute(new DamageAttacker { ListModifierDamage = [blow] });
        Assert.Equal(0.3f, hero.Stat.Health.Percent, 0.001f);
    }

    /// <summary>The active heroes of both sides die at the same time. They are replaced until no heroes are left.</summary>
    [Fact]
    public void WhoeverFallsTogetherWithTheLastFoeHasWonOnce()
    {
        var results = new List<bool>();
        Begin(heroes: 2);
        GameManager.Instance.Cheats.IsCheatPlayerAIStopAction = true;
        ArenaSignals.ArenaResult.Listen(Duel, results.Add);
        for (var others = 1; others >= 0; others--)
        {
            PlayerController[] fallen = [Duel.UserInGame.CurrentController, Duel.UserAIInGame.CurrentController];
            _world.StepUntil(() => Array.TrueForAll(fallen, hero => hero.State.IsControlled));
            foreach (var hero in fallen)
            {
                hero.Stat.Health.SetPercent(0);
                hero.OnDead(default);
            }
            _world.Step();
            Assert.Equal((others, others, others == 0), (Duel.UserInGame.NumberAlive, Duel.UserAIInGame.NumberAlive, Duel.IsFinishGame));
        }
        // The test ends here, as the menu that follows needs a server.
        _world.StepUntil(() => results.Count > 0);
        Assert.Equal([true], results);
    }

    /// <summary>The AI has the same rules as the player: a dead hero is replaced, and a busy one can't be switched.</summary>
    [Fact]
    public void TheOtherSideChangesHeroesLikeThePlayer()
    {
        Begin(Train(0), Train(1));
        var (first, second) = (Duel.UserAIInGame.CurrentController, Duel.UserAIInGame.OtherController);
        GameManager.Instance.Cheats.IsCheatPlayerAIStopAction = true;
        Assert.False(Duel.SwitchHeroAI.Switch(useSwitchSkill: true));
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        first.PlayerActionController.Jump.Execute();
        _world.StepUntil(() => !first.State.IsGrounded);
        Assert.False(Duel.SwitchHeroAI.Switch(useSwitchSkill: true));
        _world.StepUntil(() => first.State.IsGrounded);
        Assert.True(first.PlayerActionController.UseSkill(SkillActiveSlot.Skill1));
        Assert.False(Duel.SwitchHeroAI.Switch(useSwitchSkill: true));

        Change(first, second);
        Assert.False(Duel.SwitchHeroAI.Switch(useSwitchSkill: true));
        Change(second, first);
        first.Stat.Health.SetPercent(0);
        first.OnDead(default);
        Assert.Equal((second, false), (Duel.UserAIInGame.CurrentController, Duel.IsFinishGame));
        _world.StepUntil(() => second.State is { IsControlled: true, IsSkill: false });
        Assert.False(Duel.SwitchHeroAI.Switch(useSwitchSkill: true));
    }

    [Fact]
    public void ASeekingShotFindsWhoHasComeIn()
    {
        Begin(heroes: 2);
        GameManager.Instance.Cheats.IsCheatPlayerAIStopAction = true;
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        var (first, second) = (Duel.UserAIInGame.CurrentController, Duel.UserAIInGame.OtherController);
        var shot = BattleFx.Instance.Play("effects/pet/fireball", first.Middle - new Vector2(8, 0)).Get<Bullet>()!;
        shot.Fly(first.Middle, target: first);
        Assert.True(Duel.SwitchHeroAI.Switch(useSwitchSkill: false));
        second.SetPosition(second.Transform.Position + new Vector3(0, 6, 0));
        _world.Step(10);
        Assert.True(shot.GetMoveDirection().Y > 1);
    }

    /// <summary>Both sides can look the same, so a marker floats above the player's heroes.</summary>
    [Fact]
    public void OnlyThePlayersOwnHeroesAreMarked()
    {
        Begin(heroes: 2);
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        Assert.All(Duel.UserInGame.Controllers, hero => Assert.True(hero.PlayerTag!.ActiveSelf));
        Assert.All(Duel.UserAIInGame.Controllers, hero => Assert.False(hero.PlayerTag!.ActiveSelf));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheOpponentWearsHisOwnCrownIfHeWants(bool isShown)
    {
        _opponent = new DataUserPlay { ListPlayerHero = [Train(1)], VipIapLevel = 5, IsShowVipIap = isShown };
        Begin(heroes: 1);
        _world.Step(2);
        Assert.Equal((false, isShown), (WearsCrown(Duel.UserInGame), WearsCrown(Duel.UserAIInGame)));

        static bool WearsCrown(CharacterInfoPlay side) => side.CurrentController.Object.Child("animationContainer/crown_2") is not null;
    }

    /// <summary>Each Elo rating has a rank, and the AI uses the table of that rank.</summary>
    [Theory]
    [InlineData(-5, 0, -1)]
    [InlineData(1039, 0, 0)]
    [InlineData(1040, 1, 1)]
    [InlineData(3299, 6, 6)]
    [InlineData(3300, 7, 7)]
    public void RanksHaveNoGaps(int elo, int rank, int tables)
    {
        Assert.Equal((rank, tables), (ArenaRankDisplay.GetRank(elo)!.RankType, Loaders.ArenaRanks.Get()!.GetRankType(elo)));
        Assert.Same(GameLoaders.HeroAIData.Get(rank, 3), PlayerAIController.GetTable(3, elo));
        Assert.All(Enumerable.Range(0, 3400), points => Assert.NotNull(ArenaRankDisplay.GetRank(points)));
    }

    /// <summary>Attacks in the air delay the landing, but must not prevent it.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(7)]
    public void WhoStrikesOnAndOnInTheAirComesDown(int heroId)
    {
        Begin(heroes: 1, first: heroId);
        GameManager.Instance.Cheats.IsCheatPlayerAIStopAction = true;
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        var hero = Duel.UserInGame.CurrentController;
        hero.PlayerActionController.Jump.Execute();
        _world.Step(10);
        for (var frame = 0; frame < 6 * 60 && !hero.State.IsGrounded; frame++)
        {
            hero.PlayerActionController.StartAttack();
            _world.Step();
        }
        Assert.True(hero.State.IsGrounded);
    }

    [Fact]
    public void NoLedgeShieldsWhoStandsBelowItFromAFallingStar()
    {
        Begin(Train(7));
        GameManager.Instance.Cheats.IsCheatPlayerAIStopAction = true;
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        var (hero, foe) = (Duel.UserInGame.CurrentController, Duel.UserAIInGame.CurrentController);
        var place = hero.Transform.Position;
        hero.Transform.Teleport(place with { X = -2 });
        foe.Transform.Teleport(place with { X = 2 });
        _world.Step(20);
        Assert.True(hero.PlayerActionController.UseSkill(SkillActiveSlot.Skill3));
        _world.StepUntil(() => !hero.State.IsSkill);
        Assert.InRange(foe.Stat.Health.Percent, 0, 0.99f);
    }

    /// <summary>Attacks from the ledge miss an opponent below it, so the AI has to come down.</summary>
    [Fact]
    public void WhoeverStandsOnALedgeComesDownToWhoStandsBelow()
    {
        const float Ledge = 3.6f;
        Begin(Train(3));
        var (hero, foe) = (Duel.UserInGame.CurrentController, Duel.UserAIInGame.CurrentController);
        GameManager.Instance.Cheats.IsCheatPlayerAIStopAction = true;
        _world.StepUntil(() => Duel.SecondsToStart < 0);
        hero.Transform.Teleport(hero.Transform.Position with { X = Ledge });
        foe.Transform.Teleport(foe.Transform.Position with { X = Ledge, Y = 0 });
        _world.StepUntil(() => foe.State.IsGrounded);
        Assert.True(foe.Position2D.Y > hero.Position2D.Y + 2);
        GameManager.Instance.Cheats.IsCheatPlayerAIStopAction = false;
        _world.Step(120);
        Assert.InRange(foe.Position2D.Y, hero.Position2D.Y - 0.1f, hero.Position2D.Y + 2);
    }

    /// <summary>Switches the AI's hero as soon as possible. The new hero is invulnerable until the end of the entrance skill.</summary>
    private void Change(PlayerController leaving, PlayerController entering)
    {
        _world.StepUntil(() =>
            leaving.State is { IsControlled: true, IsSkill: false, IsGrounded: true } && Duel.SwitchHeroAI.CalculateRemainTimeCooldown() == 0);
        Assert.True(Duel.SwitchHeroAI.Switch(useSwitchSkill: true));
        Assert.Equal((entering, leaving.State.IsFacingLeft, false), (Duel.UserAIInGame.CurrentController, entering.State.IsFacingLeft, entering.CanTakeHits));
        _world.StepUntil(() => entering.State.IsSkill);
        _world.StepUntil(() => !entering.State.IsSkill);
        Assert.Equal((false, true), (leaving.Object.IsActive, entering.CanTakeHits));
    }

    private static PlayerHero Train(int id)
    {
        var hero = new PlayerHero(id) { Level = 30 };
        hero.LearnSkills(Loaders.SkillConfig.Get()!);
        return hero;
    }

    private void Begin(int heroes, int first = 0) => Begin([.. Enumerable.Range(first, heroes).Select(id => new PlayerHero(id) { Level = 10 })]);

    private void Begin(params List<PlayerHero> team)
    {
        var before = ManagerModeBase.Instance;
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = team, Formation = { [TypeMode.PVPMode] = team.ConvertAll(hero => hero.HeroId) } };
        DataSceneManager.Instance.SaveDataPVP(_opponent);
        World.Scenes.Load(nameof(SceneName.gameplayPVPMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false } battle && battle != before);
    }
}
