using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>
/// Level of a pass, with its rewards on the free and on the premium track. Pressing a reward claims it, or shows its
/// details if it isn't available.
/// </summary>
public sealed class PassLevelCell : SceneComponent
{
    /// <summary>Scale at which two rewards fit into the space of one.</summary>
    private const float PairScale = 0.62f;

    /// <summary>Scale of the marker of the player's current level.</summary>
    private const float CurrentMarkerScale = 1.3f;

    private readonly List<(PassClaim Claim, IEventStep Step, CellList<PassRewardCell> Items)> _tracks = [];
    private LiveEvent _liveEvent = null!;
    private bool _isPreview;

    /// <summary>Sprites of the level marker: for levels to come, for the current one, and for completed ones.</summary>
    public Sprite[] MarkerSprites { get; set; } = [];

    /// <summary>Line to the neighbouring levels.</summary>
    [FromTemplate] private SceneObject Line { get; set; } = null!;

    /// <summary>Highlighted part of the line, up to the player's progress.</summary>
    [FromTemplate] private UiTransform LineProgress { get; set; } = null!;

    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Image Marker { get; set; } = null!;
    [FromTemplate] private Template ItemTemplate { get; set; } = null!;

    /// <summary>Parent of the rewards on the free track; null if the pass has only a premium track.</summary>
    [FromTemplate] private Transform? FreeRewards { get; set; }

    /// <summary>Parent of the rewards on the premium track.</summary>
    [FromTemplate] private Transform PremiumRewards { get; set; } = null!;

    private CellList<PassRewardCell>? FreeItems => field ??= FreeRewards.OrNull() is { } parent ? CreateItems(parent) : null;

    private CellList<PassRewardCell> PremiumItems => field ??= CreateItems(PremiumRewards);

    /// <summary>Makes this a preview: it fills its parent, has no line to neighbours, and its rewards can't be claimed.</summary>
    internal void ShowAsPreview()
    {
        _isPreview = true;
        Line.ActiveSelf = false;
        (Rect.AnchorMin, Rect.AnchorMax, Rect.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
    }

    internal void Show(LiveEvent liveEvent, IPass pass, EventContext context, int level, bool isLocked)
    {
        _liveEvent = liveEvent;
        Level.Content = level.ToString(CultureInfo.InvariantCulture);
        if (MarkerSprites.Length > 0) Marker.Sprite = MarkerSprites[Math.Sign(pass.Level - level) + 1];
        Marker.Rect.LocalScale = new Vector3(pass.Level == level && Line.ActiveSelf ? CurrentMarkerScale : 1);
        // The level's marker is in the middle of its section of the line.
        LineProgress.AnchorMax = new Vector2(Math.Clamp(liveEvent.Leveling!.ProgressOf(pass, context) - level + 0.5f, 0, 1), 1);
        _tracks.Clear();
        foreach (var claim in liveEvent.Claims.OfType<PassClaim>())
            if (claim.Steps(context).FirstOrDefault(step => step.Id == level) is { } step && (claim.IsPremium ? PremiumItems : FreeItems) is { } items)
            {
                _tracks.Add((claim, step, items));
                var state = claim.StateOf(pass, step, context);
                items.Show(step.Rewards, (item, reward) =>
                {
                    item.Transform.LocalScale = new Vector3(step.Rewards.Count > 1 ? PairScale : 1);
                    item.Show(state == StepState.Claimed ? reward : DataAccountPlayer.Account.ReplaceDuplicateCostume(reward), !claim.IsPremium);
                    item.SetState(isLocked && claim.IsPremium && state != StepState.Claimed, state == StepState.Claimed);
                    item.SetGlowActive(state == StepState.Ready && !_isPreview);
                });
            }
    }

    /// <summary>Plays the animation that removes the locks.</summary>
    internal void PlayUnlockAnimation(float delay)
    {
        foreach (var item in PremiumItems.Cells) item.PlayUnlockAnimation(delay);
    }

    private CellList<PassRewardCell> CreateItems(Transform parent) => new(ItemTemplate, parent, item => item.SetOnClick(_ => OnItemPressed(item)));

    private void OnItemPressed(PassRewardCell item)
    {
        var (claim, step, _) = _tracks.Find(track => track.Items.Cells.Contains(item));
        if (_isPreview || _liveEvent is not { ActiveContext: { } context, Progress: { } progress } || claim.StateOf(progress, step, context) != StepState.Ready)
            RewardDetails.ShowDetailOfCell(item);
        // Some passes only have a request that claims all rewards at once.
        else if (Array.Find(_liveEvent.BulkClaims, bulkClaim => bulkClaim.OpCode == claim.OpCode) is { } bulkClaim)
            LiveEventRequests.ClaimAll(_liveEvent, bulkClaim);
        else LiveEventRequests.Claim(_liveEvent, claim, step);
    }
}
