using System.Numerics;

namespace Eightfold;

/// <summary>Cell of the maze of love: a closed card, or the reward that was under it.</summary>
public sealed class ModuleItemRewardMazeLove : ModuleItemReward
{
    /// <summary>Position of the cell in the maze.</summary>
    public int CellId { get; set; }

    /// <summary>Called with the cell id when the closed card is pressed.</summary>
    public Action<int>? Pressed { get; set; }

    /// <summary>Closed card that covers the reward.</summary>
    [FromTemplate] private Button ClaimableObj { get; set; } = null!;

    /// <summary>Reward that is visible after the card was turned over.</summary>
    [FromTemplate] private Transform Item { get; set; } = null!;

    /// <summary>Closes the card for a new round, even while it is being turned over.</summary>
    public void Close()
    {
        ClaimableObj.Object.KillTweens();
        // Also restarts the entrance animation, which may have been stopped while the card was still invisible.
        ClaimableObj.Object.Restart();
        Item.Object.ActiveSelf = false;
    }

    /// <summary>Shows the reward in place of the card, without an animation.</summary>
    public void ShowReward(Resource resource)
    {
        InitData(resource, "{0}", isClaimed: false);
        (ClaimableObj.Object.ActiveSelf, Item.Object.ActiveSelf) = (false, true);
    }

    /// <summary>Turns the card over with an animation and shows the reward.</summary>
    public void TurnOver(Resource resource)
    {
        var card = ClaimableObj.Transform;
        SoundManager.Instance.PlayClip(World.Assets.Get<SoundClip>("event/card"));
        card.ScaleTo(1.12f, 0.12f).InRealTime().OnComplete(() => card.ScaleTo(new Vector3(0, 1.12f, 1), 0.1f).InRealTime().OnComplete(() =>
        {
            card.LocalScale = Vector3.One;
            ShowReward(resource);
            Item.ScaleTo(1, 0.14f).From(new Vector3(0, 1.1f, 1)).Ease(Ease.OutBack).InRealTime();
        }));
    }

    protected override void OnCreated()
    {
        SetOnClick(RewardDetails.ShowDetailOfCell);
        ClaimableObj.Clicked.Add(_ => Pressed?.Invoke(CellId));
    }
}
