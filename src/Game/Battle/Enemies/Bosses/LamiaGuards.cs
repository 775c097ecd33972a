using System.Numerics;

namespace Eightfold;

/// <summary>
/// Four guards protect the boss Lamia. One at a time opens its eye, and can be hurt only then. Each living guard makes
/// a quarter of Lamia's health immune to damage. A dying guard sends projectiles through the arena.
/// </summary>
public sealed class LamiaGuards : SceneComponent
{
    /// <summary>Seconds for which a guard can be hurt, and from its closing to the next guard's opening.</summary>
    private const float Open = 4, Closed = 2;

    /// <summary>Seconds from the start of the opening animation until the guard can be hurt.</summary>
    private const float Opening = 0.5f;

    private static readonly EffectData[] Limits = [.. Enumerable.Range(0, 5).Select(guards => new EffectData
    {
        Statics = { [OptParamType.EffectType] = (int)EffectId.LimitHpDrop, [OptParamType.Value] = guards / 4f },
    })];

    private readonly List<EnemyController> _alive = [];
    private EnemyController _lamia = null!;

    /// <summary>Templates of the guards. One guard of each is placed on either side of Lamia.</summary>
    public List<Template> Kinds { get; } = [];

    /// <summary>Sends the projectiles when a guard dies.</summary>
    public LamiaFlyers Flyers { get; set; } = null!;

    protected override void OnCreated()
    {
        _lamia = Object.Get<EnemyController>()!;
        BattleSignals.SpawnEnemy.Listen(this, enemy =>
        {
            if (enemy == _lamia) Begin();
        });
    }

    protected override void OnDeactivated() => Dismiss();

    /// <summary>Plays the guards' entrance at the speed of Lamia's. Lamia can't be targeted while no damage would take effect.</summary>
    protected override void OnEveryFrame()
    {
        if (_lamia.IsShowTime)
            foreach (var guard in _alive) guard.SkeletonAnimation.TimeScale = _lamia.SkeletonAnimation.TimeScale;
        _lamia.CanBeInSight = _lamia.Stat.Health.Percent > _alive.Count / 4f + 0.001f;
    }

    private void Begin()
    {
        Dismiss();
        foreach (var kind in Kinds)
            foreach (var isLeft in (ReadOnlySpan<bool>)[false, true])
            {
                var guard = _lamia.Bring(kind, _lamia.Level, _lamia.Position2D, counts: false);
                // The guard's skeleton is drawn at an offset from its position. This aligns it with Lamia's.
                var reach = guard.LinksHelper.AnimationContainer.Transform.LocalPosition.X;
                guard.SetPosition(_lamia.Transform.Position + new Vector3(isLeft ? reach : -reach, 0, 0));
                guard.SetPlayerFlip(isLeft);
                guard.Holds.Request(this, Hold.Unhurtable);
                guard.OnDeadEvent = () => Lose(guard);
                _alive.Add(guard);
            }
        Protect();
        Start(TakeTurns());
    }

    private IEnumerator<Wait> TakeTurns()
    {
        yield return Wait.For(() => !_lamia.IsShowTime);
        foreach (var guard in _alive) guard.SpineController.SetAnimIdle();
        while (_alive.Count > 0)
        {
            var guard = _alive[RandNumber.Random(0, _alive.Count)];
            guard.SpineController.SetAnimation(SpineController.MainTrack, "wake");
            guard.SpineController.AddAnimation(SpineController.MainTrack, "idle", loop: true);
            yield return Wait.Seconds(Opening);
            guard.Holds.Release(this);
            var until = World.Time.Now + Open;
            yield return Wait.For(() => guard.State.IsDead || World.Time.Now >= until);
            if (!guard.State.IsDead)
            {
                guard.Holds.Request(this, Hold.Unhurtable);
                guard.SpineController.SetAnimation(SpineController.MainTrack, "shut");
                guard.SpineController.AddAnimation(SpineController.MainTrack, "sleep", loop: true);
            }
            yield return Wait.Seconds(Closed);
        }
    }

    private void Lose(EnemyController guard)
    {
        if (!_alive.Remove(guard) || _lamia.State.IsDead) return;
        Protect();
        Flyers.Send(_lamia, (int)DataSceneManager.Instance.TypeLevelMap - (int)DifficultLevel.Normal + 3 - _alive.Count);
    }

    private void Protect() => _lamia.EffectManager.GetOrCreateEffect(EffectId.LimitHpDrop, _lamia.UnitGuid)!.ApplyEffect(_lamia, Limits[_alive.Count]);

    private void Dismiss()
    {
        foreach (var guard in _alive)
            if (guard != null && guard.Object.IsActive)
                guard.DeSpawnSceneObject();
        _alive.Clear();
    }
}
