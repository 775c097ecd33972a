using System.Numerics;

namespace Eightfold;

/// <summary>
/// Four guards protect the boss Lamia. One at a time opens its eye, and can be hurt only then. Each living guard makes
/// a quarter of Lamia's health immune to damage. A dying guard sends projectiles through the arena: one more for each
/// guard that died before, and for each difficulty above Normal. The first guard on Normal sends none.
/// </summary>
public sealed class LamiaGuards : SceneComponent
{
    /// <summary>Seconds for which a guard can be hurt, and from its closing to the next guard's opening.</summary>
    private const float VulnerableSeconds = 4, PauseSeconds = 2;

    /// <summary>Seconds from the start of the opening animation until the guard can be hurt.</summary>
    private const float OpeningSeconds = 0.5f;

    /// <summary>Status effects that keep Lamia's health from dropping below a limit, by number of living guards.</summary>
    private static readonly EffectData[] HealthLimits = [.. Enumerable.Range(0, 5).Select(guards => new EffectData
    {
        Values = { [ModifierParam.EffectType] = (int)EffectId.HealthFloor, [ModifierParam.Value] = guards / 4f },
    })];

    private readonly List<EnemyController> _livingGuards = [];
    private EnemyController _lamia = null!;

    /// <summary>Templates of the guards. One guard of each is placed on either side of Lamia.</summary>
    public List<Template> GuardTemplates { get; } = [];

    /// <summary>Sends the projectiles when a guard dies.</summary>
    public LamiaFlyers DeathProjectiles { get; set; } = null!;

    protected override void OnCreated()
    {
        _lamia = Object.Get<EnemyController>()!;
        BattleSignals.EnemySpawned.Listen(this, enemy =>
        {
            if (enemy == _lamia) SpawnGuards();
        });
    }

    protected override void OnDeactivated() => RemoveGuards();

    /// <summary>Plays the guards' entrance at the speed of Lamia's. Lamia can't be targeted while no damage would take effect.</summary>
    protected override void OnEveryFrame()
    {
        if (_lamia.IsAppearing)
            foreach (var guard in _livingGuards) guard.SkeletonAnimation.TimeScale = _lamia.SkeletonAnimation.TimeScale;
        _lamia.CanBeTargeted = _livingGuards.Count == 0 || _lamia.Stats.Health.Fraction > _livingGuards.Count / 4f + 0.001f;
    }

    private void SpawnGuards()
    {
        RemoveGuards();
        foreach (var template in GuardTemplates)
            foreach (var isLeft in (ReadOnlySpan<bool>)[false, true])
            {
                var guard = _lamia.SpawnAlly(template, _lamia.Level, _lamia.Position2D, countsForVictory: false);
                // The guard's skeleton is drawn at an offset from its position. This aligns it with Lamia's.
                var offsetX = guard.Links.AnimationContainer.Transform.LocalPosition.X;
                guard.SetPosition(_lamia.Transform.Position + new Vector3(isLeft ? offsetX : -offsetX, 0, 0));
                guard.SetFacingLeft(isLeft);
                guard.Statuses.Request(this, UnitStatus.Invulnerable);
                guard.Died = () => OnGuardKilled(guard);
                _livingGuards.Add(guard);
            }
        UpdateHealthLimit();
        Start(OpenEyesInTurn());
    }

    private IEnumerator<Wait> OpenEyesInTurn()
    {
        yield return Wait.For(() => !_lamia.IsAppearing);
        foreach (var guard in _livingGuards) guard.Animator.PlayIdle();
        while (_livingGuards.Count > 0)
        {
            var guard = _livingGuards[RandNumber.Random(0, _livingGuards.Count)];
            guard.Animator.SetAnimation(UnitAnimator.MainTrack, "wake");
            guard.Animator.QueueAnimation(UnitAnimator.MainTrack, "idle", loop: true);
            yield return Wait.Seconds(OpeningSeconds);
            guard.Statuses.Release(this);
            var closesAt = World.Time.Now + VulnerableSeconds;
            yield return Wait.For(() => guard.State.IsDead || World.Time.Now >= closesAt);
            if (!guard.State.IsDead)
            {
                guard.Statuses.Request(this, UnitStatus.Invulnerable);
                guard.Animator.SetAnimation(UnitAnimator.MainTrack, "shut");
                guard.Animator.QueueAnimation(UnitAnimator.MainTrack, "sleep", loop: true);
            }
            yield return Wait.Seconds(PauseSeconds);
        }
    }

    private void OnGuardKilled(EnemyController guard)
    {
        if (!_livingGuards.Remove(guard) || _lamia.State.IsDead) return;
        UpdateHealthLimit();
        DeathProjectiles.Launch(_lamia, (int)BattleParameters.Instance.Difficulty - (int)DifficultyLevel.Normal + 3 - _livingGuards.Count);
    }

    private void UpdateHealthLimit() =>
        _lamia.EffectManager.GetOrCreateEffect(EffectId.HealthFloor, _lamia.UnitGuid)!.ApplyEffect(_lamia, HealthLimits[_livingGuards.Count]);

    private void RemoveGuards()
    {
        foreach (var guard in _livingGuards)
            if (guard != null && guard.Object.IsActive)
                guard.ReturnToPool();
        _livingGuards.Clear();
    }
}
