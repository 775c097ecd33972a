using System.Numerics;

namespace Eightfold;

/// <summary>Animation of a new reward, which flies out of a light into its cell. The rarer it is, the more it glows.</summary>
public sealed class RewardReveal : SceneComponent
{
    private const float FlightSeconds = 0.5f;

    public SoundClip? Sound { get; set; }

    public SoundClip? RareSound { get; set; }

    [FromTemplate] private UiGroup Group { get; set; } = null!;
    [FromTemplate] private RarityLight Shine { get; set; } = null!;
    [FromTemplate] private SceneObject Rays { get; set; } = null!;

    public static bool IsRare(RarityType rarity) => rarity >= RarityType.Legendary;

    /// <summary>Hides the reward until its animation. The layout still reserves space for it.</summary>
    public void Hide()
    {
        Object.KillTweens();
        Group.Alpha = 0;
        Shine.Object.ActiveSelf = false;
    }

    public void FlyIn(RarityType rarity, UiTransform source)
    {
        Rays.ActiveSelf = IsRare(rarity);
        Shine.Show(rarity);
        SoundManager.Instance.PlayClip(IsRare(rarity) ? RareSound : Sound);
        var offset = source.ConvertTo(Rect, Vector2.Zero);
        Object.AnimateNumber(0, 1, FlightSeconds, progress =>
        {
            Group.Alpha = MathF.Min(1, progress * 2);
            Rect.ExtraOffset = offset * (1 - progress);
            Rect.LocalScale = new Vector3(new Vector2(0.3f + 0.7f * progress), 1);
        }).Ease(Ease.OutBack).InRealTime();
    }
}
