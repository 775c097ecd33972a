/*
 * Starts two independent loops on the first frame: a chest that grows, shakes, turns and shrinks,
 * and a number that counts up and down.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Plays a sequence of tweens and an animated number in a loop.</summary>
public sealed class TweenDemo : SceneComponent
{
    [FromTemplate] private UiTransform Chest { get; set; } = null!;

    [FromTemplate] private Text Number { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        // The full turn and the return to scale 1 let each round start from the same pose. The
        // steps add up to 2.5, as long as one count in either direction.
        Object.Sequence()
            .Then(Chest.ScaleTo(1.2f, 0.4f).Ease(Ease.OutBack))
            .Then(Chest.Shake(new Vector3(14, 6, 0), 0.6f))
            .Then(Chest.RotateBy(new Vector3(0, 0, 360), 0.7f).Ease(Ease.InOutCubic))
            .Then(Chest.ScaleTo(1, 0.3f).Ease(Ease.InOutSine))
            .ThenWait(0.5f)
            .Loop();
        Object.AnimateNumber(0, 128_450, 2.5f, amount => Number.Write($"{amount:N0}")).Ease(Ease.OutCubic).Loop(yoyo: true);
    }
}
