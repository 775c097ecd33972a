namespace Eightfold;

/// <summary>
/// Popup to choose one of several buff cards after a wave. The last card costs currency. The player can't skip the
/// choice unless no card is affordable.
/// </summary>
public sealed class ModuleUIChooseCard : AnimatedPanel
{
    /// <summary>Padding of the button's label: at the sides, and below it if the selected card's name is shown there.</summary>
    private const float LabelPadding = 20, PaddingAboveCardName = 40;

    private CellList<Survival2CardElement> _cards = null!;
    private List<BuffCard> _offeredCards = [];
    private int _waveId;
    private int _selectedIndex = -1;
    private Action? _claimed;
    private bool _canClose;

    public override bool CanClose => _canClose;

    [FromTemplate] private Text WaveTxt { get; set; } = null!;
    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;
    [FromTemplate] private Template CardSample { get; set; } = null!;
    [FromTemplate] private Transform CardParent { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;
    [FromTemplate] private Text ClaimTxt { get; set; } = null!;
    [FromTemplate] private Text SelectedCardName { get; set; } = null!;
    [FromTemplate] private Button OwnCardsButton { get; set; } = null!;
    [FromTemplate] private Text CardCountTxt { get; set; } = null!;

    private static PlayerSurvival2 Run => DataAccountPlayer.PlayerSurvival2!;

    /// <summary>
    /// Whether the player may continue without a card: no card is free and none affordable, or the season has ended
    /// meanwhile, or the server no longer offers the cards.
    /// </summary>
    private bool CanSkip => ManagerModeBase.Instance is { HasEventEnded: true } || Run.OfferedWave != _waveId
        || _offeredCards.TrueForAll(card => Survival2Cards.HasPrice(Run, card.Id) && !ResourcesUtil.Instance.CanAfford(card.Cost));

    /// <param name="claimed">Called after the choice.</param>
    public void Show(int waveId, Action? claimed)
    {
        (_waveId, _claimed, _canClose, _selectedIndex) = (waveId, claimed, false, -1);
        var cards = Survival2Tables.Current.Cards;
        _offeredCards = [.. Run.OfferedCardIds.Select(cards.GetCard).OfType<BuffCard>()];
        _cards.Show(_offeredCards, (cell, card) => cell.Show(card, Survival2Cards.HasPrice(Run, card.Id), _offeredCards.IndexOf(card) + 1));
        WaveTxt.Content = UtilityGame.Format("wave_won".Localize(), waveId);
        CardCountTxt.Content = UtilityGame.Format("your_cards".Localize(), Run.ChosenCardIds.Count);
        if (PresetHeroes.ForMode(TypeMode.Survival2Mode) is { } hero) Hero.Show(hero.HeroId, previewHero: hero);
        ShowChoice();
    }

    public void Choose(int index)
    {
        if (index >= _offeredCards.Count) return;
        _selectedIndex = index;
        ShowChoice();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _cards = new CellList<Survival2CardElement>(CardSample, CardParent, cell => cell.Clicked.Add(_ => Choose(cell.Number - 1)));
        ClaimButton.Clicked.Add(_ => OnClickClaim());
        OwnCardsButton.Clicked.Add(_ => MainMenuCanvas.Open<ModuleUISurvival2BuffCardList>(PanelType.Survival2BuffCardList)?.Show());
    }

    private void ShowChoice()
    {
        for (var i = 0; i < _offeredCards.Count; i++) _cards.Cells[i].IsSelected = i == _selectedIndex;
        ClaimButton.Interactable = _selectedIndex >= 0 || CanSkip;
        ClaimTxt.Key = CanSkip ? "skip" : "take_card";
        SelectedCardName.Content = _selectedIndex >= 0 ? _offeredCards[_selectedIndex].NameKey.Localize() : "";
        ClaimTxt.Rect.FillParent(LabelPadding, _selectedIndex >= 0 ? PaddingAboveCardName : 0, LabelPadding);
    }

    /// <summary>Takes the selected card. If the server refuses, the player can choose again, unless the offer has expired.</summary>
    private void OnClickClaim()
    {
        if (CanSkip)
        {
            Finish();
            return;
        }
        var card = _offeredCards[_selectedIndex];
        if (Survival2Cards.HasPrice(Run, card.Id) && !ResourcesUtil.Instance.CanAfford(card.Cost))
        {
            ShopHandler.ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
            return;
        }
        ClaimButton.Interactable = false;
        Survival2Handler.PickBuffCard(card.Id, _waveId, Finish, refused: () =>
            AccountDataHandler.RequestParts(_ => ShowChoice(), PlayerDataType.SURVIVAL2));
    }

    private void Finish()
    {
        _canClose = true;
        Close();
        var claimed = _claimed;
        _claimed = null;
        claimed?.Invoke();
    }
}
