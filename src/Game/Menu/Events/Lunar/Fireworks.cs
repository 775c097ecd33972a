using System.Numerics;

namespace Eightfold;

/// <summary>Firework rocket for each item that was drawn. They explode in the colours of the items' rarities, the best one last.</summary>
public sealed class Fireworks : SceneComponent
{
    private const float SecondsToRise = 1, SecondsBetween = 0.2f, SecondsToBurst = 0.8f, Large = 2;

    private CellList<Firework> _rockets = null!;
    private FullReward? _brought;

    [FromTemplate] private Template RocketTemplate { get; set; } = null!;

    public void Launch(FullReward brought)
    {
        Tell();
        _brought = brought;
        var colors = brought.Items
            .Select(piece => piece.Rarity)
            .Concat(brought.Rewards.Select(reward => ItemHelper.GetRarityByResource(reward.Type, reward.Id))).Order()
            .Select(rarity => rarity == RarityType.None ? Ink.Gold : ItemHelper.GetRarityColor(rarity)).ToList();
        SoundManager.Instance.PlayAudioFile(World.Assets.Get<SoundClip>("event/rocket"));
        _rockets.Show([.. colors.Index()], (rocket, color) =>
        {
            var isBest = color.Index == colors.Count - 1;
            var place = new Vector2((color.Index + 0.5f) / colors.Count - 0.5f, isBest ? 0.3f : 0.1f + color.Index % 3 * 0.12f) * Rect.Size;
            rocket.Fly(place, color.Item, isBest ? Large : 1, SecondsToRise, SecondsToRise + color.Index * SecondsBetween, isBest);
        });
        After(Wait.Seconds(SecondsToRise + colors.Count * SecondsBetween + SecondsToBurst), Tell);
    }

    protected override void OnCreated() => _rockets = new CellList<Firework>(RocketTemplate, Transform);

    /// <summary>Shows the rewards at once if the player leaves during the animation.</summary>
    protected override void OnDeactivated()
    {
        if (_brought is { } brought) RewardLists.ShowToastRewards(brought);
        _brought = null;
    }

    private void Tell()
    {
        if (_brought is not { } brought) return;
        _brought = null;
        PopupManager_uGUI.Instance.ShowRewardPopup(brought.Items, brought.Rewards, pets: brought.Pets);
    }
}

/// <summary>Single rocket.</summary>
public sealed class Firework : SceneComponent
{
    private const float Ground = -500, Pixels = 100;

    [FromTemplate] private Image Spark { get; set; } = null!;
    [FromTemplate] private ParticleEmitter Burst { get; set; } = null!;

    internal void Fly(Vector2 place, Color color, float size, float rising, float delay, bool isBest)
    {
        Spark.Object.ActiveSelf = true;
        Burst.Color = color;
        Burst.Transform.LocalScale = new Vector3(Pixels * size);
        Rect.SlideTo(place, rising).From(place with { Y = Ground }).Ease(Ease.OutCubic).Delay(delay - rising).OnComplete(() =>
        {
            Spark.Object.ActiveSelf = false;
            Burst.Object.Restart();
            SoundManager.Instance.PlayAudioFile(World.Assets.Get<SoundClip>(isBest ? "event/burst_great" : "event/burst"));
        });
    }
}
