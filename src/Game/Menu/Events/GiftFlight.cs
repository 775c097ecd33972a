using System.Numerics;

namespace Eightfold;

/// <summary>Animation of a claimed reward: it flies to its counter in the top bar, or fades out if it has none.</summary>
public sealed class GiftFlight : SceneComponent
{
    private const float Seconds = 0.5f, Between = 0.07f, SmallerBy = 0.45f;

    /// <summary>Distance that rewards without a counter fly upwards.</summary>
    private const float Rise = 420;

    [FromTemplate] private Image Icon { get; set; } = null!;

    /// <summary>Starts the animation for each reward, from its current position.</summary>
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
