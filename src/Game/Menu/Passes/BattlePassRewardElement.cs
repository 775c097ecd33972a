using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>
/// Level of a pass, with its rewards on the free and on the premium track. Pressing a reward claims it, or shows its
/// details if it isn't available.
/// </summary>
public sealed class BattlePassRewardElement : SceneComponent
{
    /// <summary>Scale at which two rewards fit into the space of one.</summary>
    private const float OneOfTwo = 0.62f;

    /// <summary>Scale of the marker of the player's current level.</summary>
    private const float Present = 1.3f;

    private readonly List<(PassClaim Claim, IEventStep Step, CellList<ModuleItemRewardGlory> Items)> _lines = [];
    private LiveEvent _live = null!;
    private bool _isPreview;

    /// <summary>Sprites of the level marker: for levels to come, for the current one, and for completed ones.</summary>
    public Sprite[] Marks { get; set; } = [];

    /// <summary>Line to the neighbouring levels, and its highlighted part up to the player's progress.</summary>
    [FromTemplate] private SceneObject Line { get; set; } = null!;

    [FromTemplate] private UiTransform Walked { get; set; } = null!;

    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Image Mark { get; set; } = null!;
    [FromTemplate] private Template ItemTemplate { get; set; } = null!;

    /// <summary>Rewards of the free track, if the pass has one, and of the premium track.</summary>
    [FromTemplate] private Transform? FreeRect { get; set; }

    /// <inheritdoc cref="FreeRect"/>
    [FromTemplate] private Transform PremiumRect { get; set; } = null!;

    private CellList<ModuleItemRewardGlory>? FreeItems => field ??= FreeRect.OrNull() is { } parent ? Items(parent) : null;

    private CellList<ModuleItemRewardGlory> PremiumItems => field ??= Items(PremiumRect);

    /// <summary>Makes this a preview: it fills its parent, has no line to neighbours, and its rewards can't be claimed.</summary>
    internal void StandAlone()
    {
        _isPreview = true;
        Line.ActiveSelf = false;
        (Rect.AnchorMin, Rect.AnchorMax, Rect.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
    }

    internal void Show(LiveEvent live, IPass pass, EventContext now, int level, bool isLocked)
    {
        _live = live;
        Level.Content = level.ToString(CultureInfo.InvariantCulture);
        if (Marks.Length > 0) Mark.Sprite = Marks[Math.Sign(pass.Level - level) + 1];
        Mark.Rect.LocalScale = new Vector3(pass.Level == level && Line.ActiveSelf ? Present : 1);
        // The level's marker is in the middle of its section of the line.
        Walked.AnchorMax = new Vector2(Math.Clamp(live.Leveling!.ProgressOf(pass, now) - level + 0.5f, 0, 1), 1);
        _lines.Clear();
        foreach (var claim in live.Claims.OfType<PassClaim>())
            if (claim.Steps(now).FirstOrDefault(step => step.Id == level) is { } step && (claim.IsPremium ? PremiumItems : FreeItems) is { } items)
            {
                _lines.Add((claim, step, items));
                var state = claim.StateOf(pass, step, now);
                items.Show(step.Rewards, (item, reward) =>
                {
                    item.Transform.LocalScale = new Vector3(step.Rewards.Count > 1 ? OneOfTwo : 1);
                    item.LoadData(state == StepState.Claimed ? reward : DataAccountPlayer.Own.ReplaceOwned(reward), !claim.IsPremium);
                    item.SetLockAndClaimed(isLocked && claim.IsPremium && state != StepState.Claimed, state == StepState.Claimed);
                    item.TurnOnFx(state == StepState.Ready && !_isPreview);
                });
            }
    }

    /// <summary>Plays the animation that removes the locks.</summary>
    internal void Unlock(float delay)
    {
        foreach (var item in PremiumItems.Cells) item.Unlock(delay);
    }

    private CellList<ModuleItemRewardGlory> Items(Transform parent) => new(ItemTemplate, parent, item => item.SetOnClick(_ => Press(item)));

    private void Press(ModuleItemRewardGlory item)
    {
        var (claim, step, _) = _lines.Find(line => line.Items.Cells.Contains(item));
        if (_isPreview || _live is not { Now: { } now, Standing: { } standing } || claim.StateOf(standing, step, now) != StepState.Ready)
            RewardDetails.OnClickReward(item);
        // Some passes only have a request that claims all rewards at once.
        else if (Array.Find(_live.BulkClaims, all => all.OpCode == claim.OpCode) is { } all) GameEventHandler.ClaimAll(_live, all);
        else GameEventHandler.Claim(_live, claim, step);
    }
}
