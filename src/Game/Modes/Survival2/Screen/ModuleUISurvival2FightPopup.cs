namespace Eightfold;

/// <summary>What a wave brings, and whether it is the one to fight.</summary>
public sealed class ModuleUISurvival2FightPopup : AnimatorUGUIPanel
{
    [FromTemplate] private Text TitleTxt { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards StageReward { get; set; } = null!;
    [FromTemplate] private Text DesText { get; set; } = null!;
    [FromTemplate] private PriceButton FightBtn { get; set; } = null!;

    public void InitData(int wave)
    {
        var (run, tables) = (DataAccountPlayer.PlayerSurvival2!, Survival2DataCollection.Current);
        var isNext = wave == run.Wave;
        TitleTxt.Content = $"{"wave".Localize()} {wave}";
        StageReward.GenerateRewards(RewardLists.ConvertBonusGoldAndExpWithVip(tables.GetRewards(wave)), "×{0}", isClaimed: run.RewardClaimed.Contains(wave));
        DesText.Content = isNext ? "" : (wave < run.Wave ? "you_have_completed_this_stage" : "you_have_not_completed_this_stage").Localize();
        FightBtn.Object.ActiveSelf = isNext;
        var cost = tables.Config.Cost;
        FightBtn.Show($"{cost.Value}", IconHelper.GetSpriteResource(TypeResources.Money, (int)cost.MoneyType), isOn: true, isGold: true, isTooDear: !ResourcesUtil.Instance.IsEnough(cost));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        FightBtn.Clicked.Add(_ => FighterSurvival2Information.Fight());
    }
}
