namespace Eightfold;

/// <summary>
/// How a boss comes: the camera goes to his arena and stays there, he stirs, his name crosses the picture, and nobody can do
/// anything meanwhile. It can be skipped. Afterwards he can be hurt at once, and begins a little later.
/// </summary>
public sealed class CustomCinematic : SceneComponent
{
    /// <summary>Seconds until the camera is there, and how long his name needs to be read.</summary>
    private const float Way = 1.2f, LeastHold = 3.5f;

    /// <summary>Seconds from the end of his entrance to the fight.</summary>
    private const float Breath = 0.5f;

    /// <summary>Seconds that belong to the hero.</summary>
    private const float Patience = 3;

    private const float CurtainSeconds = 0.25f;

    private EnemyController? _boss;
    private CameraRig _rig = null!;
    private ArenaView? _view;
    private bool _isSkipped;

    /// <summary>His name, and the button to skip.</summary>
    [FromTemplate] private SceneObject Panel { get; set; } = null!;
    [FromTemplate] private Image BossName { get; set; } = null!;

    /// <summary>Once he is seen. Behind a curtain everything comes to where it would have been.</summary>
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

    /// <summary>Who leaves the battle meanwhile leaves nobody locked.</summary>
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
