using System.Numerics;

namespace Eightfold;

/// <summary>Field of the dice game, with its reward.</summary>
public sealed class DiceStone : ModuleItemReward
{
    private const float Depth = 9;

    [FromTemplate] private UiTransform Stone { get; set; } = null!;
    [FromTemplate] private SceneObject Corner { get; set; } = null!;
    [FromTemplate] private Transform Thing { get; set; } = null!;

    public void Place(Vector2 place, bool isCorner)
    {
        Rect.AnchoredPosition = place;
        Corner.ActiveSelf = isCorner;
    }

    /// <summary>Lets the field sink briefly, when the hero lands on it.</summary>
    public void GiveWay() => Stone.SlideTo(Vector2.Zero, 0.25f).From(new Vector2(0, -Depth)).Ease(Ease.OutBack).InRealTime();

    /// <summary>Highlights the reward when the player wins it.</summary>
    public void Jump() => Thing.ScaleTo(1, 0.45f).From(new Vector3(1.7f)).Ease(Ease.OutBack).InRealTime();
}
