/*
 * Lists the buff cards chosen in the current run, each with icon, coloured name and effect text.
 * ChosenCards turns the run's stored ids into cards, and the fight popup reads it too. Show fills
 * the cell list that OnCreated builds, so it needs the panel to be created and a run to exist.
 */
namespace Eightfold;

/// <summary>Popup with all buff cards of the current run.</summary>
public sealed class ModuleUISurvival2BuffCardList : AnimatedPanel
{
    private CellList<BuffCardElement> _cards = null!;

    [FromTemplate] private Text TitleTxt { get; set; } = null!;
    [FromTemplate] private Template ElementSample { get; set; } = null!;
    [FromTemplate] private Transform Content { get; set; } = null!;
    [FromTemplate] private SceneObject NoCardsHint { get; set; } = null!;

    /// <summary>Cards of the current run, in the order in which they were chosen.</summary>
    public static List<BuffCard> ChosenCards =>
        [.. DataAccountPlayer.PlayerSurvival2!.ChosenCardIds.OrderBy(pick => pick.Key)
            .Select(pick => Survival2Tables.Current.Cards.GetCard(pick.Value)).OfType<BuffCard>()];

    public void Show()
    {
        // Read once, since each access sorts and looks up the cards again. Ids without a card in
        // the table are dropped, so the title counts only cards that can be shown.
        var chosenCards = ChosenCards;
        TitleTxt.Content = UtilityGame.Format("buff_card_backpack".Localize(), chosenCards.Count);
        NoCardsHint.ActiveSelf = chosenCards.Count == 0;
        _cards.Show(chosenCards, (cell, card) => cell.Show(card));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _cards = new CellList<BuffCardElement>(ElementSample, Content);
    }
}

/// <summary>Buff card with its description.</summary>
public sealed class BuffCardElement : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text BuffName { get; set; } = null!;
    [FromTemplate] private Text BuffDescription { get; set; } = null!;

    public void Show(BuffCard card)
    {
        Icon.Sprite = World.Assets.Sprite($"icon_skill/{card.IconName}");
        BuffName.Content = card.NameKey.Localize();
        BuffName.Color = ItemHelper.GetRarityColor(card.Rarity);
        // The effects share one text, set apart by three spaces.
        BuffDescription.Content = string.Join("   ", card.Buff.GetDescription());
    }
}
