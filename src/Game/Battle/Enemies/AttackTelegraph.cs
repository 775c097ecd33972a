using System.Numerics;

namespace Eightfold;

/// <summary>Flash that warns of an attack a fixed time before the damage. From the flash on, only a knockback interrupts the attack.</summary>
/// <param name="nextStep">
/// The following step, if it always follows this one directly; otherwise null. Its damage counts if this step has none.
/// </param>
/// <param name="effect">Template of the flash. Empty if the target is already grabbed and needs no warning.</param>
/// <param name="skeletonPart">Skeleton part that flashes.</param>
internal sealed class AttackTelegraph(AttackStep step, AttackStep? nextStep, string effect, string skeletonPart) : AttackAction
{
    /// <summary>Seconds from the flash to the first damage.</summary>
    private const float LeadSeconds = 20 / 60f;

    /// <summary>Time of the flash in each animation that the step has played. A unit that changes its form uses other animations.</summary>
    private readonly Dictionary<string, float> _flashTimes = [];

    private float _flashTime;
    private bool _hasFlashed;
    private PoolHandle _flash;

    /// <summary>Adds the flashes to the attack steps of a skill.</summary>
    /// <param name="grab">The skill's grab, or null. Its flash looks different, because the player has to dodge.</param>
    public static void AddTo(List<AttackStep> steps, Grab? grab)
    {
        for (var i = 0; i < steps.Count; i++)
        {
            var nextStep = i + 1 < steps.Count && steps[i].LoopSeconds == 0 && steps[i + 1].HitCondition == HitCondition.None ? steps[i + 1] : null;
            if (!DealsDamage(steps[i]) && (nextStep is null || !DealsDamage(nextStep))) continue;
            var skeletonPart = grab?.SkeletonPart ?? steps[i].Actions.OfType<Shot>().FirstOrDefault()?.SkeletonPart ?? "weapon";
            var isHeld = steps[i].Actions.Exists(static action => action is Grab { StartEvent: "" });
            steps[i].Actions.Add(new AttackTelegraph(steps[i], nextStep, isHeld ? "" : grab is null ? "effects/common/glint" : "effects/common/glint_grab",
                skeletonPart));
        }
    }

    protected internal override void Execute(AttackRunner attack)
    {
        var animation = attack.CurrentAnimation!.Name;
        if (!_flashTimes.TryGetValue(animation, out _flashTime))
            _flashTimes[animation] = _flashTime = FirstDamageTime(attack.Unit.Animator, animation) - LeadSeconds;
        // The damage follows so soon that there is no time for a flash.
        _hasFlashed = _flashTime <= 0;
        if (_hasFlashed) attack.IsCommitted = true;
    }

    protected internal override void OnEveryFrame(AttackRunner attack)
    {
        if (!_hasFlashed && attack.CurrentAnimation is { } entry && entry.Time >= _flashTime)
        {
            _hasFlashed = attack.IsCommitted = true;
            if (effect != "")
                _flash = new PoolHandle(BattleFx.Instance.Play(effect, FlashPosition(attack.Unit), attack.Unit.State.IsFacingLeft, attack.Unit.Color));
        }
        if (_flash.Object is { } flash) flash.Transform.Position = new Vector3(FlashPosition(attack.Unit), 0);
    }

    protected internal override void End(AttackRunner attack) => _flash = default;

    private static bool DealsDamage(AttackStep step) => step.Actions.Exists(static action => action is MeleeHit or Shot);

    private float FirstDamageTime(UnitAnimator animator, string animation)
    {
        if (DealsDamage(step)) return FirstDamageTime(step, animator, animation);
        return animator.GetAnimationDuration(animation) + FirstDamageTime(nextStep!, animator, animator.GetFormAnimation(nextStep!.Animation));
    }

    private static float FirstDamageTime(AttackStep step, UnitAnimator animator, string animation)
    {
        if (step.Actions.Exists(static action => action is MeleeHit or Shot && action.StartEvent == "")) return 0;
        var firstTime = float.PositiveInfinity;
        foreach (var (time, eventName) in animator.SkeletonAnimation.Data?.Events(animation) ?? [])
            if (step.Actions.Exists(action => action is MeleeHit or Shot && action.StartEvent == eventName))
                firstTime = Math.Min(firstTime, time);
        return firstTime;
    }

    private Vector2 FlashPosition(BaseCharacterController unit) =>
        (unit.SkeletonAnimation.Part(skeletonPart) ?? unit.SkeletonAnimation.Part("handFront"))?.DrawnTip ?? unit.Middle;
}
