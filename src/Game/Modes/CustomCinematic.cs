namespace Eightfold;

/// <summary>
/// Introduction of a boss: the camera moves to his arena, his entrance animation plays, and his name appears. The
/// heroes can't act or be hurt meanwhile. The player can skip it.
/// </summary>
public sealed class CustomCinematic : SceneComponent
{
    /// <summary>Duration of the camera movement, and the minimum time for which the boss's name stays, in seconds.</summary>
    private const float Way = 1.2f, LeastHold = 3.5f;

    /// <summary>Pause between the entrance animation and the fight, in seconds.</summary>
    private const float Breath = 0.5f;

    /// <summary>How long the boss stays passive when the fight begins, in seconds. The heroes can hurt him already.</summary>
    private const float Patience = 3;

    private const float CurtainSeconds = 0.25f;

    private EnemyController? _boss;
    private CameraRig _rig = null!;
    private ArenaView? _view;
    private bool _isSkipped;

    /// <summary>The boss's name and the skip button.</summary>
    [FromTemplate] private SceneObject Panel { get; set; } = null!;
    [FromTemplate] private Image BossName { get; set; } = null!;

    /// <summary>Skips the introduction, once the boss is visible. The screen fades to black while everything moves to its final position.</summary>
    public void SkipCinematic()
    {
        if (_boss == null || _isSkipped || !Panel.ActiveSelf) return;
        _isSkipped = true;
        _rig.FadeOut(CurtainSeconds);
        this.StartDelayMethod(CurtainSeconds, _rig.Cinematic.Stop);
    }

    protected override void OnFirstFrame()
    {
        _rig = World.Scenes.Find<CameraRig>()!;
        BattleSignals.BossComes.Listen(this, Begin);
    }

    protected override void OnEveryFrame()
    {
        if (_view is not { } view || ManagerModeBase.Instance is not { } battle) return;
        if (battle.IsWinGame) view.KeepInPicture(battle.UserInGame.CurrentController.Position2D);
        else view.FitWindow();
    }

    /// <summary>Releases the heroes if the player leaves the battle during the introduction.</summary>
    protected override void OnDeactivated() => End();

    private void Begin(EnemyController boss)
    {
        End();
        (_boss, _isSkipped) = (boss, false);
        boss.SkeletonAnimation.TimeScale = 0;
        boss.Holds.Request(this, Hold.Stunned);
        BattleSignals.StartingCutScene.Post();
        foreach (var hero in ManagerModeBase.Instance!.UserInGame.Controllers) hero.Holds.Request(this, Hold.Deaf | Hold.Unhurtable);
        ManagerModeBase.Instance.ShowAids(false, this);
        var hold = Math.Max(LeastHold, boss.SpineController.AppearDuration + Breath);
        _view = new ArenaView(_rig, ManagerModeBase.Instance.Map.SpawnPoints[boss.SpawnID]);
        _rig.Cinematic = _view.Show(Way, hold, reached: Introduce);
        _rig.Cinematic.Play(End);
    }

    private void Introduce()
    {
        if (_boss.OrNull() is not { } boss) return;
        boss.SkeletonAnimation.TimeScale = 1;
        BattleSignals.BossAppear.Post(boss);
        BossName.Sprite = IconHelper.GetBossNameSprite(boss.Id);
        Panel.ActiveSelf = true;
    }

    private void End()
    {
        if (_boss == null) return;
        var boss = _boss;
        _boss = null;
        _rig.Cinematic.Stop();
        Panel.ActiveSelf = false;
        ManagerModeBase.Instance?.ShowAids(true, this);
        foreach (var hero in ManagerModeBase.Instance?.UserInGame.Controllers ?? []) hero.Holds.Release(this);
        if (_isSkipped) _rig.FadeIn(CurtainSeconds);
        boss.SkeletonAnimation.TimeScale = 1;
        boss.SpineController.ClearTrack(SpineController.AppearTrack);
        boss.SpineController.SetAnimIdle();
        boss.SetShowTime(false);
        boss.Holds.Request(this, Hold.Stunned, Patience);
        BattleSignals.CompleteCutScene.Post();
    }
}
