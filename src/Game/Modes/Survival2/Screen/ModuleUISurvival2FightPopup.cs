namespace Eightfold;

/// <summary>Popup of a Survival 2 wave: rewards, hero, cards, and the fight button if it's the next wave.</summary>
public sealed class ModuleUISurvival2FightPopup : AnimatorUGUIPanel
{
    private CellList<BuffCardIcon> _cards = null!;

    [FromTemplate] private Text TitleTxt { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards StageReward { get; set; } = null!;
    [FromTemplate] private Text BuffCardCountTxt { get; set; } = null!;
    [FromTemplate] private Template BuffCardIcon { get; set; } = null!;
    [FromTemplate] private Transform Cards { get; set; } = null!;
    [FromTemplate] private SceneObject NotHaveCardTxt { get; set; } = null!;
    [FromTemplate] private Text DesText { get; set; } = null!;
    [FromTemplate] private PriceButton FightBtn { get; set; } = null!;

    public void InitData(int wave)
    {
        var (run, tables) = (DataAccountPlayer.PlayerSurvival2!, Survival2DataCollection.Current);
        var isNext = wave == run.StartWave;
        TitleTxt.Content = $"{"wave".Localize()} {wave}";
        StageReward.GenerateRewards(RewardHelper.ConvertBonusGoldAndExpWithVip(tables.GetRewards(wave)), "×{0}", isClaimed: run.RewardClaimed.Contains(wave));
        DesText.Content = isNext ? "" : (wave < run.StartWave ? "you_have_completed_this_stage" : "you_have_not_completed_this_stage").Localize();
        FightBtn.Object.ActiveSelf = isNext;
        var cost = tables.Config.Cost;
        FightBtn.Show($"{cost.Value}", IconHelper.GetSpriteResource(TypeResources.Money, (int)cost.MoneyType), isEnabled: true, isGold: true,
            isUnaffordable: !ResourcesUtil.Instance.IsEnough(cost));
        var taken = ModuleUISurvival2BuffCardList.Taken;
        BuffCardCountTxt.Content = UtilityGame.Format("your_cards".Localize(), taken.Count);
        NotHaveCardTxt.ActiveSelf = taken.Count == 0;
        _cards.Show(taken, (cell, card) => cell.InitData(card));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _cards = new CellList<BuffCardIcon>(BuffCardIcon, Cards);
        FightBtn.Clicked.Add(_ => FighterSurvival2Information.Fight());
    }
}

/// <summary>Buff card as an icon with its name.</summary>
public sealed class BuffCardIcon : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text BuffCardNameTxt { get; set; } = null!;

    public void InitData(BuffCard card)
    {
        Icon.Sprite = World.Assets.Sprite($"icon_skill/{card.Icon}");
        BuffCardNameTxt.Content = card.NameKey.Localize();
        BuffCardNameTxt.Color = ItemHelper.GetRarityColor(card.Rarity);
    }
}
