namespace Eightfold;

/// <summary>Outcome of a battle: victory, defeat and revival.</summary>
public abstract partial class ManagerModeBase
{
    /// <summary>Time scale of the slow motion after the last hit.</summary>
    private const float SlowMotionTimeScale = 0.2f;

    /// <summary>Duration of the slow motion, in game time.</summary>
    private const float SlowMotionSeconds = 0.5f;

    /// <summary>
    /// Time in which the player can collect the loot of a boss before the result is shown. The player can end it early,
    /// but not at once, as a press would still be meant for the boss.
    /// </summary>
    private const float BossLootSeconds = 10, MinBossLootSeconds = 1.5f;

    /// <summary>Delay between a victory and its result screen.</summary>
    protected const float ResultDelaySeconds = 1.3f;

    private bool _hasBossDied, _isResultShown;
    private double _lootingEndTime;

    public bool HasWon { get; private set; }

    /// <summary>Whether no fight is in progress: true before the start, and once the outcome is decided. A revival continues the fight.</summary>
    public bool IsFightInactive { get; private set; } = true;

    /// <summary>Whether all loot flies to the hero, including loot that drops from now on.</summary>
    public bool IsAttractingLoot { get; private set; }

    /// <summary>Whether the battle is won, but the player can still collect the loot of the boss.</summary>
    public bool IsCollectingLoot => World.Time.Now < _lootingEndTime;

    /// <summary>Whether the player can end the collection early.</summary>
    public bool CanEndLootCollection => IsCollectingLoot && World.Time.Now > _lootingEndTime - BossLootSeconds + MinBossLootSeconds;

    public bool HasTimeRunOut => TimeLimitSeconds > 0 && _fightSeconds >= TimeLimitSeconds;

    /// <summary>Number of revivals in this battle.</summary>
    public int ReviveCount { get; private set; }

    /// <summary>Whether the player wins if the hero and the last enemy die at about the same time.</summary>
    protected virtual bool CanDeadHeroWin => true;

    /// <summary>Decides the outcome and ends the fight after a short slow motion. Does nothing if the outcome is already decided.</summary>
    public void Finish(bool isWin)
    {
        if (IsFightInactive) return;
        (IsFightInactive, HasWon) = (true, isWin);
        Start(EndFight());
    }

    /// <summary>Ends <see cref="IsCollectingLoot"/>, so that the result is shown.</summary>
    public void EndLootCollection() => _lootingEndTime = 0;

    /// <summary>
    /// Called when the outcome is decided, before the slow motion. Called once more if a defeat turns into a victory
    /// during the slow motion.
    /// </summary>
    protected virtual void OnOutcomeDecided(bool isWin)
    {
    }

    protected virtual void OnWon()
    {
        LogBattleEnd();
        After(Wait.RealSeconds(ResultDelaySeconds), ShowResultOnce);
    }

    protected virtual void OnLost()
    {
        LogBattleEnd();
        ShowResultOnce();
    }

    /// <summary>Sends the result to the server and shows the result screen.</summary>
    protected virtual void ShowResult() { }

    /// <summary>A victory also counts if the player closes the game before the result is shown.</summary>
    protected override void OnAppQuitting()
    {
        // Developer scenes run without a connection to the server.
        if (HasWon && NetworkController.Instance != null) ShowResultOnce();
    }

    /// <summary>Logs the analytics events of the player's heroes.</summary>
    protected void LogBattleEnd()
    {
        if (AnalyticsName is not { } name) return;
        foreach (var analytics in AnalyticsByHero.Values) analytics.Send(name, HasWon, ReviveCount);
    }

    /// <summary>Revives the player's heroes, resets their cooldowns and makes them invulnerable for a moment.</summary>
    protected void ReviveHeroes(float healthFraction)
    {
        ReviveCount++;
        GameApp.UnPauseGame(Object);
        foreach (var hero in PlayerTeam.Heroes)
        {
            hero.Revive(healthFraction, appears: hero == PlayerTeam.CurrentHero, ApplyBuff);
            hero.PlayerActionController.EndCooldowns();
        }
        HeroSwitch.Reset();
        IsFightInactive = false;
        PauseIfUnfocused();
    }

    private void ShowResultOnce()
    {
        if (_isResultShown) return;
        _isResultShown = true;
        PlayerLocalData.Instance.SaveRunningBattleStamina(0);
        ShowResult();
    }

    /// <summary>Updates the battle's clock, and ends the fight if one side has won.</summary>
    private void UpdateOutcome(PlayerController hero)
    {
        // The clock stops while the player has no control over the hero, as in dialogs.
        if (!hero.Statuses.Has(UnitStatus.InputBlocked)) _fightSeconds += World.Time.Delta;
        if (GetOutcome(HasTimeRunOut) is { } isWin) Finish(isWin);
    }

    /// <summary>Returns whether the player has won; null while the fight continues.</summary>
    protected virtual bool? GetOutcome(bool isTimeOver) => AreEnemiesDefeated() ? true : isTimeOver ? false : null;

    /// <summary>Whether all enemies that are required for a victory have spawned and are dead.</summary>
    private bool AreEnemiesDefeated() => Arenas.Count > 0 && Arenas.TrueForAll(arena => arena.IsCleared || arena.IsOptional)
        && _enemies.TrueForAll(enemy => enemy.State.IsDead || enemy.IsOptional && !enemy.HasSuccessor);

    /// <summary>Switches to the other hero, or ends the battle if there is none alive.</summary>
    protected virtual void OnHeroKilled(PlayerController hero)
    {
        if (hero.IsBot || HasWon) return;
        if (PlayerTeam.CanReplaceDeadHero && !IsFightInactive) HeroSwitch.ReplaceDeadHero();
        else Finish(isWin: false);
    }

    private IEnumerator<Wait> EndFight()
    {
        OnOutcomeDecided(HasWon);
        World.Time.Scale.Request(nameof(SlowMotionTimeScale), SlowMotionTimeScale, Object);
        SoundManager.Instance.StartSlowMotion();
        yield return Wait.Seconds(SlowMotionSeconds);
        World.Time.Scale.Release(nameof(SlowMotionTimeScale), Object);
        SoundManager.Instance.EndSlowMotion();
        if (!HasWon && CanDeadHeroWin && !HasTimeRunOut && GetOutcome(isTimeOver: false) == true) OnOutcomeDecided(HasWon = true);
        if (HasWon)
        {
            IsAttractingLoot = true;
            BattleSignals.LootAttracted.Post();
            // A dead hero can't collect loot.
            if (_hasBossDied && !PlayerTeam.CurrentHero.State.IsDead) _lootingEndTime = World.Time.Now + BossLootSeconds;
            yield return Wait.For(() => !IsCollectingLoot);
            OnWon();
        }
        else
        {
            PlayerLocalData.Instance.SaveRunningBattleStamina(0);
            OnLost();
        }
        // The game stays paused while the result is shown. A revival resumes it.
        PlayerTeam.CurrentHero.EndControl();
        GameApp.PauseGame(Object);
    }
}
