using System.Numerics;

namespace Eightfold;

/// <summary>Animation of a claimed reward: it flies to its counter in the top bar, or fades out if it has none.</summary>
public sealed class FlyingReward : SceneComponent
{
    private const float FlightSeconds = 0.5f, LaunchIntervalSeconds = 0.07f, EndScale = 0.45f;

    /// <summary>Distance that rewards without a counter fly upwards.</summary>
    private const float FadeOutHeight = 420;

    [FromTemplate] private Image Icon { get; set; } = null!;

    /// <summary>Starts the animation for each reward, from its current position.</summary>
    public static void Launch(ModuleShowRewards rewards)
    {
        if (MainMenuCanvas.Instance is not { } canvas) return;
        foreach (var (index, reward) in rewards.VisibleCells.Index())
            World.Assets.Template("ui/events/flight")!.Create(canvas.Transform).Get<FlyingReward>()!.Fly(reward, canvas, index * LaunchIntervalSeconds);
    }

    private void Fly(ModuleItemReward reward, MainMenuCanvas canvas, float delay)
    {
        var counter = reward.Entry.Type == ResourceType.Money ? canvas.TopBar.OrNull()?.CounterOf((MoneyType)reward.Entry.Id) : null;
        var offset = reward.Rect.ConvertTo(Rect, reward.Rect.Area.Center);
        Icon.Sprite = IconHelper.GetIcon(reward.Entry);
        Rect.AnchoredPosition += offset;
        var end = counter.OrNull() is { } counterRect ? Rect.AnchoredPosition + counterRect.ConvertTo(Rect, counterRect.Area.Center)
            : Rect.AnchoredPosition + new Vector2(0, FadeOutHeight);
        Rect.SlideTo(end, FlightSeconds).Ease(Ease.InCubic).InRealTime().Delay(delay);
        Transform.ScaleTo(EndScale, FlightSeconds).Ease(Ease.InCubic).InRealTime().Delay(delay).OnComplete(Object.Destroy);
        if (counter == null) Icon.FadeTo(0, FlightSeconds).Ease(Ease.InCubic).InRealTime().Delay(delay);
    }
}
