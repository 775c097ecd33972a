namespace Eightfold;

/// <summary>A stage of the campaign: something may be hidden there, and an advert makes the heroes stronger.</summary>
public sealed class ManagerPVEMode : ManagerStageMode
{
    private bool _isBuffed;

    /// <summary>The next battle is fought with the <see cref="BuffCards"/>: an advert was watched for it. Once: a retry is never that easy.</summary>
    public static bool IsBuff { get; set; }

    /// <summary>What is hidden in the stage was never found.</summary>
    public static bool IsRewardHidden => DataAccountPlayer.PlayerCampaign?.IsHaveItemHidden(FullStageId) != true;

    /// <summary>What makes the heroes stronger in this battle; none if no advert was watched for it.</summary>
    public BuffCards? BuffCards => _isBuffed ? Loaders.BuffCardCampaignData.Get() : null;

    /// <summary>It took no stamina.</summary>
    public override string? Farewell => _isBuffed ? "buffed_leave".Localize() : base.Farewell;

    protected override Modifier? Buff => BuffCards?.GetModifier();

    protected override bool IsBoxFound => !IsRewardHidden;

    protected override void OnCreated()
    {
        (_isBuffed, IsBuff) = (IsBuff, false);
        base.OnCreated();
        if (IsRewardHidden && Stage.HiddenReward.Count > 0) Map.HideBox(HandOver.StageId);
    }

    protected override void BeforeSlowmotion(bool isWin)
    {
        if (isWin) BattleSignals.StageCleared.Post(FullStageId);
    }
}
