using System.Numerics;

namespace Eightfold;

/// <summary>Field of the dice game, with its reward.</summary>
public sealed class DiceField : ModuleItemReward
{
    private const float SinkDepth = 9;

    [FromTemplate] private UiTransform FieldImage { get; set; } = null!;
    [FromTemplate] private SceneObject CornerImage { get; set; } = null!;
    [FromTemplate] private Transform RewardIcon { get; set; } = null!;

    public void SetPosition(Vector2 position, bool isCorner)
    {
        Rect.AnchoredPosition = position;
        CornerImage.ActiveSelf = isCorner;
    }

    /// <summary>Lets the field sink briefly, when the hero lands on it.</summary>
    public void Sink() => FieldImage.SlideTo(Vector2.Zero, 0.25f).From(new Vector2(0, -SinkDepth)).Ease(Ease.OutBack).InRealTime();

    /// <summary>Highlights the reward when the player wins it.</summary>
    public void HighlightReward() => RewardIcon.ScaleTo(1, 0.45f).From(new Vector3(1.7f)).Ease(Ease.OutBack).InRealTime();
}
