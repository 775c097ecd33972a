/*
 * Subscribes to the skeleton's events on the first frame and maps each event name to a ground
 * effect or to switching the after-images. Names without a case do nothing. Effects appear at the
 * object's position and are turned with it.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Plays dust and after-images when the animation of the skeleton on the same object reaches certain events.</summary>
public sealed class AnimationEventEffects : SceneComponent
{
    protected override void OnFirstFrame() => Object.Get<Skeleton>()!.EventReached.Add(animationEvent => OnAnimationEvent(animationEvent.Name));

    private void OnAnimationEvent(string name)
    {
        // Events more than the margin outside the view are skipped. Without a main camera, none
        // are.
        if (World.Painter.MainCamera.OrNull() is { } camera && !camera.IsInView(FeetPosition, margin: 2)) return;
        switch (name)
        {
            case "foot_step": PlayEffect("effects/common/dust_step"); break;
            case "on_land": PlayEffect("effects/common/dust_land"); break;
            case "impact_hard" or "impact_attack_d": PlayEffect("effects/common/impact_ground"); break;
            case "ghost_on" or "ghost_off":
                if (Object.Get<AfterImages>() is { } images) images.IsEmitting = name == "ghost_on";
                break;
        }
    }

    private Vector2 FeetPosition => Transform.Position.AsVector2();

    /// <summary>
    /// The last argument is true when the object's right axis points to negative X, that is, when
    /// it is turned around.
    /// </summary>
    private void PlayEffect(string effect) => BattleFx.Instance.Play(effect, FeetPosition, Transform.Right.X < 0);
}
