namespace Eightfold;

/// <summary>Battle of a campaign stage, with an optional hidden box and an optional buff for watching an ad.</summary>
public sealed class ManagerPVEMode : StageBattle
{
    private bool _isBuffed;

    /// <summary>
    /// Whether the next battle uses the <see cref="BuffCards"/>, because the player has watched an ad. Applies to one
    /// battle; a retry has no buff.
    /// </summary>
    public static bool IsNextBattleBuffed { get; set; }

    /// <summary>Whether the player hasn't found the stage's hidden item yet.</summary>
    public static bool IsHiddenRewardAvailable => DataAccountPlayer.PlayerCampaign?.HasFoundArtifact(FullStageId) != true;

    /// <summary>Buffs for the heroes in this battle; null if the player hasn't watched an ad.</summary>
    public BuffCards? BuffCards => _isBuffed ? AssetPaths.CampaignBuffCards.Get() : null;

    /// <summary>Confirmation text for leaving the battle. A battle entered with an ad costs no stamina, so none is lost.</summary>
    public override string? LeaveWarning => _isBuffed ? "buffed_leave".Localize() : base.LeaveWarning;

    protected override Modifier? Buff => BuffCards?.GetModifier();

    protected override bool IsHiddenRewardFound => !IsHiddenRewardAvailable;

    protected override void OnCreated()
    {
        (_isBuffed, IsNextBattleBuffed) = (IsNextBattleBuffed, false);
        base.OnCreated();
        if (IsHiddenRewardAvailable && StageRules.HiddenRewards.Count > 0) Map.PlaceHiddenBox(BattleParameters.StageId);
    }

    protected override void OnOutcomeDecided(bool isWin)
    {
        if (isWin) BattleSignals.StageCleared.Post(FullStageId);
    }
}
