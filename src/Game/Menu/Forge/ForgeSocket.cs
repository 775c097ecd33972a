using System.Numerics;

namespace Eightfold;

/// <summary>Rune socket, with the bonus of its rune.</summary>
public sealed class ForgeSocket : SceneComponent
{
    private const float SecondsToSetIn = 0.35f, SecondsToFall = 0.4f, SecondsToFlare = 0.3f, SecondsToNext = 0.25f, Above = 2, Below = -150;

    private int _shown;
    private bool _isFalling;

    public Action? Pressed { get; set; }

    /// <summary>Neighbouring socket. Its rune flares up, too, when a rune is inserted here.</summary>
    public ForgeSocket? Next { get; set; }

    /// <summary>The socket itself. A press selects it.</summary>
    [FromTemplate] private Button Place { get; set; } = null!;

    [FromTemplate] private Image Rune { get; set; } = null!;

    /// <summary>Light that flashes when a rune is inserted.</summary>
    [FromTemplate] private Image Flare { get; set; } = null!;

    /// <summary>Highlight of the socket.</summary>
    [FromTemplate] private SceneObject Mark { get; set; } = null!;

    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;

    /// <param name="rune">Rune id. Any other number leaves the socket empty.</param>
    /// <param name="isMarked">Whether to highlight the socket, because the next operation changes it.</param>
    /// <param name="free">Label of an empty socket.</param>
    /// <param name="isSame">Whether the same piece was shown before. If so, an inserted or removed rune is animated.</param>
    public void Show(int rune, bool isMarked, string free = "", bool isSame = false)
    {
        var power = GameLoaders.RuneOpts.Get()![rune]?.GetModifierStats() is [var first, ..] ? first : null;
        var hasChanged = isSame && rune != _shown;
        _shown = rune;
        if (power is not null) Rune.Sprite = IconHelper.GetSpriteResource(TypeResources.Rune, rune);
        if (hasChanged) Change(isFull: power is not null);
        else if (power is not null || !_isFalling) Rune.Object.ActiveSelf = power is not null;
        Mark.ActiveSelf = isMarked;
        Label.Content = power is null ? free : OptHelper.GetNameStat((StatType)power.StatId);
        Value.Content = power is null ? "" : OptHelper.GetValueBonus(power);
    }

    private void Change(bool isFull)
    {
        Rune.Object.KillTweens();
        Rest(isFull: true);
        _isFalling = !isFull;
        if (isFull)
        {
            Rune.Transform.ScaleTo(1, SecondsToSetIn).From(new Vector3(Above)).Ease(Ease.OutBack).InRealTime();
            Wake(SecondsToNext);
            if (Next != null && Next.Rune.Object.ActiveSelf) Next.Wake(SecondsToNext * 2);
        }
        else
        {
            Rune.FadeTo(0, SecondsToFall).From(1).InRealTime();
            Rune.Rect.SlideTo(new Vector2(0, Below), SecondsToFall).Ease(Ease.InCubic).InRealTime().OnComplete(() => Rest(isFull: false));
        }
    }

    private void Wake(float delay)
    {
        Flare.Object.KillTweens();
        Flare.FadeTo(1, SecondsToFlare).From(0).Delay(delay).Loop(2, yoyo: true).InRealTime();
    }

    private void Rest(bool isFull) =>
        (_isFalling, Rune.Object.ActiveSelf, Rune.Rect.AnchoredPosition, Rune.Transform.LocalScale, Rune.Color) =
            (false, isFull, Vector2.Zero, Vector3.One, Color.White);

    protected override void OnCreated() => Place.Clicked.Add(_ => Pressed?.Invoke());
}
