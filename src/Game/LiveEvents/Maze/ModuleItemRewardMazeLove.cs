using System.Numerics;

namespace Eightfold;

/// <summary>A place of the maze of love: a closed card, or what lay under it.</summary>
public sealed class ModuleItemRewardMazeLove : ModuleItemReward
{
    /// <summary>Its place in the maze.</summary>
    public int CellId { get; set; }

    /// <summary>Called with its place when the closed card is pressed.</summary>
    public Action<int>? Pressed { get; set; }

    /// <summary>The closed card.</summary>
    [FromTemplate] private Button ClaimableObj { get; set; } = null!;

    [FromTemplate] private Transform Item { get; set; } = null!;

    /// <summary>A new maze: all cards are closed again, also one that is still turning.</summary>
    public void Close()
    {
        ClaimableObj.Object.KillTweens();
        ClaimableObj.Transform.LocalScale = Vector3.One;
        (ClaimableObj.Object.ActiveSelf, Item.Object.ActiveSelf) = (true, false);
    }

    /// <summary>What lies open since an earlier visit.</summary>
    public void ShowOpen(Resource resource)
    {
        InitData(resource, "{0}", isClaimed: false);
        (ClaimableObj.Object.ActiveSelf, Item.Object.ActiveSelf) = (false, true);
    }

    /// <summary>The card rises, thins to a line of light, and opens as what it is.</summary>
    public void Turn(Resource resource)
    {
        var card = ClaimableObj.Transform;
        SoundManager.Instance.PlayAudioFile(World.Assets.Get<SoundClip>("event/card"));
        card.ScaleTo(1.12f, 0.12f).InRealTime().OnComplete(() => card.ScaleTo(new Vector3(0, 1.12f, 1), 0.1f).InRealTime().OnComplete(() =>
        {
            card.LocalScale = Vector3.One;
            ShowOpen(resource);
            Item.ScaleTo(1, 0.14f).From(new Vector3(0, 1.1f, 1)).Ease(Ease.OutBack).InRealTime();
        }));
    }

    protected override void OnCreated()
    {
        SetOnClick(RewardDetails.OnClickReward);
        ClaimableObj.Clicked.Add(_ => Pressed?.Invoke(CellId));
    }
}
