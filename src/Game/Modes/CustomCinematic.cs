namespace Eightfold;

/// <summary>
/// How a boss comes: the camera goes to him, his name crosses the picture, and nobody can do anything meanwhile. It can be
/// skipped. Afterwards he can be hurt at once, and begins a little later.
/// </summary>
public sealed class CustomCinematic : SceneComponent
{
    private const float Way = 1.2f, Zoom = 0.66f, LeastHold = 3.5f, FadeSeconds = 0.4f;

    /// <summary>Seconds that belong to the hero.</summary>
    private const float Patience = 3;

    private readonly HashSet<int> _shown = [];
    private EnemyController? _boss;
    private CameraRig _rig = null!;

    /// <summary>What is seen of the fight otherwise.</summary>
    [FromTemplate] private Group[] Aids { get; set; } = [];

    /// <summary>His name, and the button to skip.</summary>
    [FromTemplate] private SceneObject Panel { get; set; } = null!;
    [FromTemplate] private Image BossName { get; set; } = null!;

    public void SkipCinematic()
    {
        if (_boss == null) return;
        _boss!.SpineController.ClearTrack(SpineController.AppearTrack);
        _rig.Cinematic.Stop();
    }

    protected override void OnFirstFrame()
    {
        _rig = World.Scenes.Find<CameraRig>()!;
        BattleSignals.SpawnEnemy.Listen(this, enemy =>
        {
            // What comes out of him needs no second introduction.
            if (enemy.IsBoss && _shown.Add(enemy.Id)) Begin(enemy);
        });
    }

    /// <summary>Who leaves the battle meanwhile leaves nobody locked.</summary>
    protected override void OnDeactivated() => End();

    private void Begin(EnemyController boss)
    {
        End();
        _boss = boss;
        BattleSignals.StartingCutScene.Post();
        foreach (var hero in ManagerModeBase.Instance!.UserInGame.Controllers) hero.Holds.Request(this, Hold.Deaf | Hold.Unhurtable);
        foreach (var aid in Aids) aid.FadeTo(0, FadeSeconds);
        var length = boss.SkeletonAnimation.Length(boss.SpineController.View.AnimAppear);
        _rig.Cinematic = new Cinematic
        {
            Stops = { new CameraStop(boss.Transform) { Offset = new(0, 3), EaseIn = Way, Hold = Math.Max(LeastHold, length - Way + 0.5f), Zoom = Zoom, Reached = Introduce } },
        };
        _rig.Cinematic.Play(End);
    }

    private void Introduce()
    {
        if (_boss.OrNull() is not { } boss) return;
        BattleSignals.BossAppear.Post(boss);
        BossName.Sprite = IconHelper.GetBossNameSprite(boss.Id);
        Panel.ActiveSelf = true;
    }

    private void End()
    {
        if (_boss == null) return;
        var boss = _boss!;
        _boss = null;
        _rig.Cinematic.Stop();
        Panel.ActiveSelf = false;
        foreach (var aid in Aids) aid.FadeTo(1, FadeSeconds);
        foreach (var hero in ManagerModeBase.Instance?.UserInGame.Controllers ?? []) hero.Holds.Release(this);
        BattleSignals.CompleteCutScene.Post();
        boss.Holds.Request(this, Hold.Stunned, Patience);
        boss.SetShowTime(false);
    }
}
