/*
 * Animates a drawn reward as a row of rockets and opens the reward popup after the last explosion.
 * Launch stores the reward in _pendingReward, starts one Firework per colour and schedules
 * ShowReward. Whichever comes first, the timer, another Launch or deactivation, presents the
 * pending reward and clears it, so it is not shown twice.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Firework rocket for each item that was drawn. They explode in the colours of the items' rarities, the best one last.</summary>
public sealed class Fireworks : SceneComponent
{
    private const float RiseSeconds = 1, ExplosionIntervalSeconds = 0.2f, ExplosionSeconds = 0.8f, BestItemScale = 2;

    private CellList<Firework> _rockets = null!;
    private FullReward? _pendingReward;
    private Routine? _rewardRoutine;

    [FromTemplate] private Template RocketTemplate { get; set; } = null!;

    public void Launch(FullReward reward)
    {
        // Presents a reward still waiting from an earlier launch, which the next assignment would
        // otherwise overwrite unseen.
        ShowReward();
        _pendingReward = reward;
        // Sorting by rarity value puts the highest last, where it is treated as the best. Gold
        // replaces None only after sorting, so it does not affect the order. Pets get no rocket
        // but do appear in the popup.
        var colors = reward.Equipment
            .Select(piece => piece.Rarity)
            .Concat(reward.Resources.Select(reward => ItemHelper.GetRarity(reward.Type, reward.Id))).Order()
            .Select(rarity => rarity == RarityType.None ? TextColors.Gold : ItemHelper.GetRarityColor(rarity)).ToList();
        _rockets.Show([.. colors.Index()], (rocket, color) =>
        {
            var isBest = color.Index == colors.Count - 1;
            // Spreads rockets evenly around the centre, as fractions of the area. With four, X
            // runs from 0.5/4 - 0.5 = -0.375 to 0.375. Heights cycle through 0.1, 0.22 and 0.34,
            // except for the best at 0.3.
            var position = new Vector2((color.Index + 0.5f) / colors.Count - 0.5f, isBest ? 0.3f : 0.1f + color.Index % 3 * 0.12f) * Rect.Size;
            rocket.Fly(position, color.Item, isBest ? BestItemScale : 1, RiseSeconds, RiseSeconds + color.Index * ExplosionIntervalSeconds, isBest);
        });
        // Without this, the previous launch's timer would open the new reward's popup too early.
        _rewardRoutine?.Stop();
        // Five rockets give 1 + 5 * 0.2 + 0.8 = 2.8 seconds; the last explodes at 1.8, which
        // leaves a second to watch it.
        _rewardRoutine = After(Wait.Seconds(RiseSeconds + colors.Count * ExplosionIntervalSeconds + ExplosionSeconds), ShowReward);
    }

    protected override void OnCreated() => _rockets = new CellList<Firework>(RocketTemplate, Transform);

    /// <summary>Shows the rewards at once if the player leaves during the animation.</summary>
    protected override void OnDeactivated()
    {
        if (_pendingReward is { } reward) RewardHelper.ShowToastRewards(reward);
        _pendingReward = null;
    }

    private void ShowReward()
    {
        if (_pendingReward is not { } reward) return;
        _pendingReward = null;
        PopupManager.Instance.ShowRewardPopup(reward.Equipment, reward.Resources, pets: reward.Pets);
    }
}

/// <summary>Rocket that rises and explodes.</summary>
public sealed class Firework : SceneComponent
{
    private const float LaunchY = -500, PixelsPerUnit = 100;

    [FromTemplate] private Image Spark { get; set; } = null!;
    [FromTemplate] private ParticleEmitter Explosion { get; set; } = null!;

    internal void Fly(Vector2 position, Color color, float scale, float riseSeconds, float secondsToExplosion, bool isBest)
    {
        Spark.Object.ActiveSelf = true;
        Explosion.Color = color;
        Explosion.Transform.LocalScale = new Vector3(PixelsPerUnit * scale);
        // The delay is the rocket's turn: index 3 explodes at 1.6 seconds, so it waits 0.6 and
        // then rises for 1. Only Y differs at the start, which makes the flight vertical.
        Rect.SlideTo(position, riseSeconds).From(position with { Y = LaunchY }).Ease(Ease.OutCubic).Delay(secondsToExplosion - riseSeconds)
            .OnStart(() => PlaySound("event/rocket")).OnComplete(() =>
        {
            Spark.Object.ActiveSelf = false;
            Explosion.Object.Restart();
            PlaySound(isBest ? "event/burst_great" : "event/burst");
        });
    }

    /// <summary>Plays a sound, unless the player has left: the flight of all remaining rockets is completed then.</summary>
    private void PlaySound(string sound)
    {
        if (IsActive) SoundManager.Instance.PlayClip(World.Assets.Get<SoundClip>(sound));
    }
}
