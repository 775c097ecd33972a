/*
 * Subscribes to the skeleton's events on the first frame and maps each event name to a ground
 * effect or to switching the after-images. Other names are ignored. Effects are played at the
 * object's position and turned with it.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Plays dust and after-images when the animation of the skeleton on the same object reaches certain events.</summary>
public sealed class FigureEvents : SceneComponent
{
    protected override void OnFirstFrame() => Object.Get<Skeleton>()!.EventReached.Add(happened => Serve(happened.Name));

    private void Serve(string name)
    {
        // Events more than the margin outside the view are skipped; without a main camera, none
        // are.
        if (World.Painter.MainCamera.OrNull() is { } camera && !camera.IsInView(Feet, margin: 2)) return;
        switch (name)
        {
            case "foot_step": Raise("effects/common/dust_step"); break;
            case "on_land": Raise("effects/common/dust_land"); break;
            case "impact_hard" or "impact_attack_d": Raise("effects/common/impact_ground"); break;
            case "ghost_on" or "ghost_off":
                if (Object.Get<AfterImages>() is { } images) images.IsEmitting = name == "ghost_on";
                break;
        }
    }

    private Vector2 Feet => Transform.Position.AsVector2();

    /// <summary>
    /// A right axis that points to negative X means that the object is turned around, and so is the
    /// effect.
    /// </summary>
    private void Raise(string effect) => BattleFx.Instance.Play(effect, Feet, Transform.Right.X < 0);
}
