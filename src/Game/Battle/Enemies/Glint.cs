using System.Numerics;

namespace Eightfold;

/// <summary>
/// Flash that warns of an attack, always the same time before the damage. The attack is committed from then on: only a
/// knockback interrupts it.
/// </summary>
/// <param name="next">The following step, if this one may only be its wind-up; otherwise null.</param>
/// <param name="effect">Template of the flash. Empty if the target is already grabbed and needs no warning.</param>
/// <param name="part">Skeleton part that flashes.</param>
internal sealed class Glint(AttackStep step, AttackStep? next, string effect, string part) : Cue
{
    /// <summary>Seconds from the flash to the first damage.</summary>
    private const float Ahead = 20 / 60f;

    /// <summary>Time of the flash in each animation that the step has played. A unit that changes its form uses other animations.</summary>
    private readonly Dictionary<string, float> _moments = [];

    private float _moment;
    private bool _isSeen;
    private Lent _light;

    /// <summary>Adds the flashes to the attack steps of a skill.</summary>
    /// <param name="grip">The skill's grab, or null. Its flash looks different, because the player has to dodge.</param>
    public static void Put(List<AttackStep> steps, Grip? grip)
    {
        for (var i = 0; i < steps.Count; i++)
        {
            var next = i + 1 < steps.Count && steps[i].Lasts == 0 && steps[i + 1].After == StepCondition.Anything ? steps[i + 1] : null;
            if (!Harms(steps[i]) && (next is null || !Harms(next))) continue;
            var part = grip?.From ?? steps[i].Cues.OfType<Shot>().FirstOrDefault()?.From ?? "weapon";
            var isHeld = steps[i].Cues.Exists(static cue => cue is Grip { On: "" });
            steps[i].Cues.Add(new Glint(steps[i], next, isHeld ? "" : grip is null ? "effects/common/glint" : "effects/common/glint_grab", part));
        }
    }

    protected internal override void Do(StrikePlayer strike)
    {
        var animation = strike.Entry!.Name;
        if (!_moments.TryGetValue(animation, out _moment)) _moments[animation] = _moment = FirstHarm(strike.Unit.SpineController, animation) - Ahead;
        // The damage follows so soon that there is no time for a flash.
        _isSeen = _moment <= 0;
        if (_isSeen) strike.IsCommitted = true;
    }

    protected internal override void Stay(StrikePlayer strike)
    {
        if (!_isSeen && strike.Entry is { } entry && entry.Time >= _moment)
        {
            _isSeen = strike.IsCommitted = true;
            if (effect != "") _light = new Lent(BattleFx.Instance.Play(effect, Place(strike.Unit), strike.Unit.State.FlipChar, strike.Unit.Color));
        }
        if (_light.Copy is { } light) light.Transform.Position = new Vector3(Place(strike.Unit), 0);
    }

    protected internal override void End(StrikePlayer strike) => _light = default;

    private static bool Harms(AttackStep step) => step.Cues.Exists(static cue => cue is Blow or Shot);

    private float FirstHarm(SpineController spine, string animation)
    {
        if (Harms(step)) return FirstHarm(step, spine, animation);
        return spine.GetAnimationDuration(animation) + FirstHarm(next!, spine, spine.InForm(next!.Animation));
    }

    private static float FirstHarm(AttackStep step, SpineController spine, string animation)
    {
        if (step.Cues.Exists(static cue => cue is Blow or Shot && cue.On == "")) return 0;
        var first = float.PositiveInfinity;
        foreach (var (time, moment) in spine.SkeletonAnimation.Data?.Events(animation) ?? [])
            if (step.Cues.Exists(cue => cue is Blow or Shot && cue.On == moment))
                first = Math.Min(first, time);
        return first;
    }

    private Vector2 Place(BaseCharacterController unit) =>
        (unit.SkeletonAnimation.Part(part) ?? unit.SkeletonAnimation.Part("handFront"))?.Tip ?? unit.Middle;
}
