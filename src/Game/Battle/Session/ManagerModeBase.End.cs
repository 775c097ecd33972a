namespace Eightfold;

/// <summary>How a battle is decided, and what is seen of that.</summary>
public abstract partial class ManagerModeBase
{
    /// <summary>The last blow is seen slowly.</summary>
    private const float FinishTimeScale = 0.2f;

    /// <inheritdoc cref="FinishTimeScale"/>
    private const float FinishSeconds = 0.5f;

    /// <summary>A boss dies at length, and leaves much to be picked up. Who has seen enough goes on.</summary>
    private const float SecondsAfterBoss = 10;

    /// <summary>The victory is enjoyed for a moment before the result covers it.</summary>
    protected const float SecondsToResult = 1.3f;

    private bool _hasBossDied, _isConcluded;
    private double _lingersUntil;

    public bool IsWinGame { get; private set; }

    /// <summary>It is decided; a revived hero fights on.</summary>
    public bool IsFinishGame { get; private set; } = true;

    /// <summary>What lies about flies to the hero, and what still falls does too.</summary>
    public bool IsSuckedItem { get; private set; }

    /// <summary>It is won, and the player looks around where the boss fell.</summary>
    public bool IsLingering => World.Time.Now < _lingersUntil;

    public bool HasTimeRunOut => TimeToFinish > 0 && _time >= TimeToFinish;

    /// <summary>How often the heroes were brought back to life.</summary>
    public int ReviveNumber { get; private set; }

    /// <summary>Whoever falls with the last enemy, or a moment before it burns down, has won all the same.</summary>
    protected virtual bool CanFallenWin => true;

    /// <summary>Lets the last blow be seen, then decides. The first decision stands.</summary>
    public void Finish(bool isWin)
    {
        if (IsFinishGame) return;
        (IsFinishGame, IsWinGame) = (true, isWin);
        Start(EffectFinishGame());
    }

    /// <summary>Ends <see cref="IsLingering"/>.</summary>
    public void GoOn() => _lingersUntil = 0;

    /// <summary>The last blow has fallen.</summary>
    protected virtual void BeforeSlowmotion(bool isWin)
    {
    }

    protected virtual void WinGame()
    {
        SendTracking();
        After(Wait.RealSeconds(SecondsToResult), ConcludeOnce);
    }

    protected virtual void LoseGame()
    {
        SendTracking();
        ConcludeOnce();
    }

    /// <summary>Tells the server how it ended, and shows what came of it.</summary>
    protected virtual void Conclude() { }

    /// <summary>Who closes the window while he enjoys his victory has won all the same.</summary>
    protected override void OnAppQuitting()
    {
        // Where there is no session, as in a developer's scene, nobody hears of it.
        if (IsWinGame && NetworkController.Instance != null) ConcludeOnce();
    }

    /// <summary>Tells how the heroes fought.</summary>
    protected void SendTracking()
    {
        if (TrackingName is not { } name) return;
        foreach (var deeds in Deeds.Values) deeds.Send(name, IsWinGame, ReviveNumber);
    }

    /// <summary>Everybody stands up again, rested, and nothing hurts them for a moment.</summary>
    protected void RevivePlayer(float hpPercent)
    {
        ReviveNumber++;
        GameApp.UnPauseGame(Object);
        foreach (var hero in UserInGame.Controllers)
        {
            hero.Revive(hpPercent, isShow: hero == UserInGame.CurrentController, Strengthen);
            hero.PlayerActionController.ResetAllCooldown();
        }
        SwitchPlayer.Reset();
        IsFinishGame = false;
        WaitForWhoLooksElsewhere();
    }

    private void ConcludeOnce()
    {
        if (_isConcluded) return;
        _isConcluded = true;
        PlayerLocalData.Instance.SaveFightStamina(0);
        Conclude();
    }

    /// <summary>Who has nobody left has lost, and so has who takes too long.</summary>
    private void Referee(PlayerController hero)
    {
        // Who has to listen loses no time by it.
        if (!hero.Holds.Has(Hold.Deaf)) _time += World.Time.Delta;
        if (Judge(isTimeOver: TimeToFinish > 0 && _time >= TimeToFinish) is { } isWin) Finish(isWin);
    }

    /// <summary>Whether it is won or lost; null while it goes on.</summary>
    protected virtual bool? Judge(bool isTimeOver) => IsFieldClear() ? true : isTimeOver ? false : null;

    /// <summary>Nobody is to come any more, and of those who came nobody lives who counts.</summary>
    private bool IsFieldClear() => Zones.Count > 0 && Zones.TrueForAll(zone => zone.IsFinish || zone.NoCountDie)
        && _enemies.TrueForAll(enemy => enemy.State.IsDead || enemy.DontCountDie && !enemy.HasMoreToCome);

    /// <summary>The other one fights on, if he lives.</summary>
    protected virtual void OnPlayerDead(PlayerController hero)
    {
        if (hero.IsHeroAI || IsWinGame) return;
        if (UserInGame.CanSwitchOnDie && !IsFinishGame) SwitchPlayer.SwitchOnDie();
        else Finish(isWin: false);
    }

    private IEnumerator<Wait> EffectFinishGame()
    {
        BeforeSlowmotion(IsWinGame);
        World.Time.Scale.Request(nameof(FinishTimeScale), FinishTimeScale, Object);
        SoundManager.Instance.TranslateToSlowMotionSnapshot();
        yield return Wait.Seconds(FinishSeconds);
        World.Time.Scale.Release(nameof(FinishTimeScale), Object);
        SoundManager.Instance.TranslateToMainSnapshot();
        if (!IsWinGame && CanFallenWin && !HasTimeRunOut && Judge(isTimeOver: false) == true) BeforeSlowmotion(IsWinGame = true);
        if (IsWinGame)
        {
            IsSuckedItem = true;
            BattleSignals.SuckItem.Post();
            // Who has fallen with him picks nothing up.
            if (_hasBossDied && !UserInGame.CurrentController.State.IsDead) _lingersUntil = World.Time.Now + SecondsAfterBoss;
            yield return Wait.For(() => !IsLingering);
            WinGame();
        }
        else
        {
            PlayerLocalData.Instance.SaveFightStamina(0);
            LoseGame();
        }
        // What follows is read in peace; a revival ends that.
        UserInGame.CurrentController.FinishGamePlay();
        GameApp.PauseGame(Object);
    }
}
