using System.Numerics;

namespace Eightfold;

/// <summary>A claimed gift flies up to where it is counted, or out of sight where it isn't.</summary>
public sealed class GiftFlight : SceneComponent
{
    private const float Seconds = 0.5f, Between = 0.07f, SmallerBy = 0.45f;

    /// <summary>How far those rise that no counter waits for.</summary>
    private const float Rise = 420;

    [FromTemplate] private Image Icon { get; set; } = null!;

    /// <summary>From where these are shown.</summary>
    public static void Launch(ModuleShowRewards gifts)
    {
        if (MainMenuCanvas.Instance is not { } canvas) return;
        foreach (var (index, gift) in gifts.Shown.Index())
            World.Assets.Template("ui/events/flight")!.Create(canvas.Transform).Get<GiftFlight>()!.Fly(gift, canvas, index * Between);
    }

    private void Fly(ModuleItemReward gift, MainMenuCanvas canvas, float delay)
    {
        var counter = gift.ItemData.Type == TypeResources.Money ? canvas.TopBar.OrNull()?.CounterOf((MoneyType)gift.ItemData.Id) : null;
        var place = gift.Rect.To(Rect, gift.Rect.Area.Center);
        Icon.Sprite = IconHelper.GetSpriteResource(gift.ItemData);
        Rect.AnchoredPosition += place;
        var end = counter.OrNull() is { } there ? Rect.AnchoredPosition + there.To(Rect, there.Area.Center) : Rect.AnchoredPosition + new Vector2(0, Rise);
        Rect.SlideTo(end, Seconds).Ease(Ease.InCubic).InRealTime().Delay(delay);
        Transform.ScaleTo(SmallerBy, Seconds).Ease(Ease.InCubic).InRealTime().Delay(delay).OnComplete(Object.Destroy);
        if (counter == null) Icon.FadeTo(0, Seconds).Ease(Ease.InCubic).InRealTime().Delay(delay);
    }
}
