namespace Eightfold;

/// <summary>
/// Introduction of a boss: the camera moves to his arena, his entrance animation plays, and his name appears. The
/// heroes can't act or be hurt meanwhile. The player can skip it.
/// </summary>
public sealed class BossIntroduction : SceneComponent
{
    /// <summary>Duration of the camera movement, and the minimum time for which the boss's name stays, in seconds.</summary>
    private const float CameraMoveSeconds = 1.2f, MinNameSeconds = 3.5f;

    /// <summary>Pause between the entrance animation and the fight, in seconds.</summary>
    private const float PauseAfterEntranceSeconds = 0.5f;

    /// <summary>How long the boss stays passive when the fight begins, in seconds. The heroes can hurt him already.</summary>
    private const float BossPassiveSeconds = 3;

    private const float FadeSeconds = 0.25f;

    private EnemyController? _boss;
    private CameraRig _rig = null!;
    private BossArenaCamera? _arenaCamera;
    private bool _isSkipped;

    /// <summary>The boss's name and the skip button.</summary>
    [FromTemplate] private SceneObject Panel { get; set; } = null!;
    [FromTemplate] private Image BossName { get; set; } = null!;

    /// <summary>
    /// Skips the introduction, once the boss is visible. The screen fades to black while the camera and the boss take
    /// their final positions.
    /// </summary>
    public void SkipCinematic()
    {
        if (_boss == null || _isSkipped || !Panel.ActiveSelf) return;
        _isSkipped = true;
        _rig.FadeOut(FadeSeconds);
        this.InvokeAfter(FadeSeconds, _rig.Cinematic.Cancel);
    }

    protected override void OnFirstFrame()
    {
        _rig = World.Scenes.Find<CameraRig>()!;
        BattleSignals.BossArrived.Listen(this, Begin);
    }

    protected override void OnEveryFrame()
    {
        if (_arenaCamera is not { } arenaCamera || ManagerModeBase.Instance is not { } battle) return;
        if (battle.HasWon) arenaCamera.KeepInView(battle.PlayerTeam.CurrentHero.Position2D);
        else arenaCamera.FitWindow();
    }

    /// <summary>Releases the heroes if the player leaves the battle during the introduction.</summary>
    protected override void OnDeactivated() => End();

    private void Begin(EnemyController boss)
    {
        End();
        (_boss, _isSkipped) = (boss, false);
        boss.SkeletonAnimation.TimeScale = 0;
        boss.Statuses.Request(this, UnitStatus.Stunned);
        BattleSignals.CutsceneStarted.Post();
        foreach (var hero in ManagerModeBase.Instance!.PlayerTeam.Heroes) hero.Statuses.Request(this, UnitStatus.InputBlocked | UnitStatus.Invulnerable);
        ManagerModeBase.Instance.ShowHud(false, this);
        var holdSeconds = Math.Max(MinNameSeconds, boss.Animator.SpawnAnimationSeconds + PauseAfterEntranceSeconds);
        _arenaCamera = new BossArenaCamera(_rig, ManagerModeBase.Instance.Map.Arenas[boss.ArenaIndex]);
        _rig.Cinematic = _arenaCamera.Show(CameraMoveSeconds, holdSeconds, reached: ShowBoss);
        _rig.Cinematic.Play(End);
    }

    private void ShowBoss()
    {
        if (_boss.OrNull() is not { } boss) return;
        boss.SkeletonAnimation.TimeScale = 1;
        BattleSignals.BossAppeared.Post(boss);
        BossName.Sprite = IconHelper.GetBossNameSprite(boss.Id);
        Panel.ActiveSelf = true;
    }

    private void End()
    {
        if (_boss == null) return;
        var boss = _boss;
        _boss = null;
        _rig.Cinematic.Cancel();
        Panel.ActiveSelf = false;
        ManagerModeBase.Instance?.ShowHud(true, this);
        foreach (var hero in ManagerModeBase.Instance?.PlayerTeam.Heroes ?? []) hero.Statuses.Release(this);
        if (_isSkipped) _rig.FadeIn(FadeSeconds);
        boss.SkeletonAnimation.TimeScale = 1;
        boss.Animator.ClearTrack(UnitAnimator.AppearTrack);
        boss.Animator.PlayIdle();
        boss.SetAppearing(false);
        boss.Statuses.Request(this, UnitStatus.Stunned, BossPassiveSeconds);
        BattleSignals.CutsceneEnded.Post();
    }
}
