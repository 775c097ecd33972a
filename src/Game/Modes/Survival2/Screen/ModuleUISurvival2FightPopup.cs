/*
 * Shows one wave of the ladder: its rewards, its status, the entry cost and the cards collected so
 * far. Show compares the wave with the run's StartWave, and that alone decides whether the fight
 * button or a status text appears. The button passes control to Survival2FightPanel. The run must
 * be loaded before Show is called.
 */
namespace Eightfold;

/// <summary>Popup of a Survival 2 wave: rewards, hero, cards, and the fight button if it's the next wave.</summary>
public sealed class ModuleUISurvival2FightPopup : AnimatedPanel
{
    private CellList<BuffCardIcon> _cards = null!;

    [FromTemplate] private Text TitleTxt { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards StageReward { get; set; } = null!;
    [FromTemplate] private Text BuffCardCountTxt { get; set; } = null!;
    [FromTemplate] private Template BuffCardIcon { get; set; } = null!;
    [FromTemplate] private Transform Cards { get; set; } = null!;
    [FromTemplate] private SceneObject NoCardsHint { get; set; } = null!;
    [FromTemplate] private Text StatusText { get; set; } = null!;
    [FromTemplate] private PriceButton FightBtn { get; set; } = null!;

    public void Show(int wave)
    {
        var (run, tables) = (DataAccountPlayer.PlayerSurvival2!, Survival2Tables.Current);
        var isNext = wave == run.StartWave;
        TitleTxt.Content = $"{"wave".Localize()} {wave}";
        // The claimed mark comes from RewardedWaves, not from progress, so even the next wave can
        // show its reward as claimed.
        StageReward.ShowRewards(RewardHelper.AddVipBonus(tables.GetRewards(wave)), "×{0}", isClaimed: run.RewardedWaves.Contains(wave));
        // With StartWave 5, wave 4 reads as completed, wave 6 as not completed, and wave 5 has no
        // text because the fight button is visible.
        StatusText.Content = isNext ? "" : (wave < run.StartWave ? "you_have_completed_this_stage" : "you_have_not_completed_this_stage").Localize();
        FightBtn.Object.ActiveSelf = isNext;
        var cost = tables.Config.Cost;
        // The button stays enabled when the cost can't be met and is only marked unaffordable, so
        // a click still reaches Fight.
        FightBtn.Show($"{cost.Value}", IconHelper.GetIcon(ResourceType.Money, (int)cost.MoneyType), isEnabled: true, isGold: true,
            isUnaffordable: !ResourcesUtil.Instance.CanAfford(cost));
        var chosenCards = ModuleUISurvival2BuffCardList.ChosenCards;
        BuffCardCountTxt.Content = UtilityGame.Format("your_cards".Localize(), chosenCards.Count);
        NoCardsHint.ActiveSelf = chosenCards.Count == 0;
        _cards.Show(chosenCards, (cell, card) => cell.Show(card));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Built once here; Show relies on it and refills it for whichever wave is opened.
        _cards = new CellList<BuffCardIcon>(BuffCardIcon, Cards);
        FightBtn.Clicked.Add(_ => Survival2FightPanel.Fight());
    }
}

/// <summary>Buff card as an icon with its name.</summary>
public sealed class BuffCardIcon : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text BuffCardNameTxt { get; set; } = null!;

    public void Show(BuffCard card)
    {
        Icon.Sprite = World.Assets.Sprite($"icon_skill/{card.IconName}");
        BuffCardNameTxt.Content = card.NameKey.Localize();
        BuffCardNameTxt.Color = ItemHelper.GetRarityColor(card.Rarity);
    }
}
