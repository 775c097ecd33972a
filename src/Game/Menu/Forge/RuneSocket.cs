using System.Numerics;

namespace Eightfold;

/// <summary>Rune socket, with the bonus of its rune.</summary>
public sealed class RuneSocket : SceneComponent
{
    private const float InsertSeconds = 0.35f, FallSeconds = 0.4f, FlashSeconds = 0.3f, FlashDelaySeconds = 0.25f, InsertStartScale = 2, FallDistanceY = -150;

    private int _runeId;
    private bool _isFalling;

    public Action? Pressed { get; set; }

    /// <summary>Neighbouring socket. When a rune is inserted here, the neighbour's rune flashes, too.</summary>
    public RuneSocket? Neighbour { get; set; }

    /// <summary>Button that represents the socket. A press selects the socket.</summary>
    [FromTemplate] private Button SocketButton { get; set; } = null!;

    [FromTemplate] private Image Rune { get; set; } = null!;

    /// <summary>Light that flashes when a rune is inserted.</summary>
    [FromTemplate] private Image FlashImage { get; set; } = null!;

    [FromTemplate] private SceneObject Highlight { get; set; } = null!;

    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;

    /// <param name="runeId">Rune id. Any other number leaves the socket empty.</param>
    /// <param name="isHighlighted">Whether to highlight the socket, because the next operation changes it.</param>
    /// <param name="emptyLabel">Label of an empty socket.</param>
    /// <param name="isSamePiece">Whether the same piece was shown before. If so, an inserted or removed rune is animated.</param>
    public void Show(int runeId, bool isHighlighted, string emptyLabel = "", bool isSamePiece = false)
    {
        var bonus = GameAssetPaths.RuneBonuses.Get()![runeId]?.GetModifierStats() is [var first, ..] ? first : null;
        var hasChanged = isSamePiece && runeId != _runeId;
        _runeId = runeId;
        if (bonus is not null) Rune.Sprite = IconHelper.GetIcon(ResourceType.Rune, runeId);
        if (hasChanged) AnimateChange(hasRune: bonus is not null);
        else if (bonus is not null || !_isFalling) Rune.Object.ActiveSelf = bonus is not null;
        Highlight.ActiveSelf = isHighlighted;
        Label.Content = bonus is null ? emptyLabel : StatFormatter.GetStatName((StatType)bonus.StatId);
        Value.Content = bonus is null ? "" : StatFormatter.FormatBonus(bonus);
    }

    private void AnimateChange(bool hasRune)
    {
        Rune.Object.KillTweens();
        ResetRune(hasRune: true);
        _isFalling = !hasRune;
        if (hasRune)
        {
            Rune.Transform.ScaleTo(1, InsertSeconds).From(new Vector3(InsertStartScale)).Ease(Ease.OutBack).InRealTime();
            PlayFlash(FlashDelaySeconds);
            if (Neighbour != null && Neighbour.Rune.Object.ActiveSelf) Neighbour.PlayFlash(FlashDelaySeconds * 2);
        }
        else
        {
            Rune.FadeTo(0, FallSeconds).From(1).InRealTime();
            Rune.Rect.SlideTo(new Vector2(0, FallDistanceY), FallSeconds).Ease(Ease.InCubic).InRealTime().OnComplete(() => ResetRune(hasRune: false));
        }
    }

    private void PlayFlash(float delay)
    {
        FlashImage.Object.KillTweens();
        FlashImage.FadeTo(1, FlashSeconds).From(0).Delay(delay).Loop(2, yoyo: true).InRealTime();
    }

    private void ResetRune(bool hasRune) =>
        (_isFalling, Rune.Object.ActiveSelf, Rune.Rect.AnchoredPosition, Rune.Transform.LocalScale, Rune.Color) =
            (false, hasRune, Vector2.Zero, Vector3.One, Color.White);

    protected override void OnCreated() => SocketButton.Clicked.Add(_ => Pressed?.Invoke());
}
