using System.Numerics;

namespace Eightfold;

/// <summary>Result of a draw: the chest opens, cards fly out of it, and the player turns them one by one or all at once.</summary>
public sealed class ModuleUIDrawResult : UnanimatedPanel
{
    private const int CardsPerRow = 5;
    private const float OpenDelaySeconds = 0.5f;
    private const float DealIntervalSeconds = 0.06f;
    private const float TurnIntervalSeconds = 0.08f;

    /// <summary>Position of the chest's opening, relative to the centre of the screen.</summary>
    private static readonly Vector2 ChestOpening = new(0, -380);

    private CellList<ChestCard> _cards = null!;
    private ShopChest _chest = null!;
    private bool _isSingle;
    private Money? _paidPrice;
    private bool _isOpening;

    /// <summary>Whether the screen can be closed: only when all cards are face up.</summary>
    public override bool CanClose => !_isOpening && FaceDownCount == 0;

    [FromTemplate] private ChestView Chest { get; set; } = null!;

    /// <summary>Effect of the opening chest.</summary>
    [FromTemplate] private SceneObject Burst { get; set; } = null!;

    [FromTemplate] private Template CardTemplate { get; set; } = null!;
    [FromTemplate] private Transform Cards { get; set; } = null!;
    [FromTemplate] private SceneObject TurnAllButton { get; set; } = null!;
    [FromTemplate] private Text TurnLabel { get; set; } = null!;
    [FromTemplate] private DrawButton DrawAgainButton { get; set; } = null!;
    [FromTemplate] private Text DrawAgainTitle { get; set; } = null!;
    [FromTemplate] private PriceButton DoneButton { get; set; } = null!;

    private int FaceDownCount => _cards.Cells.Count(card => card.Object.ActiveSelf && !card.IsTurned);

    /// <summary>Opens the screen in place of the current one.</summary>
    public static void Open(ShopChest chest, bool isSingle, FullReward reward, Money? paid = null) =>
        MainMenuCanvas.Open<ModuleUIDrawResult>(PanelType.GachaScreen)?.Show(chest, isSingle, reward, paid);

    /// <summary>Turns all cards face up, one after the other. Called by the template.</summary>
    public void TurnAll()
    {
        TurnAllButton.ActiveSelf = false;
        Start(TurnCards());
    }

    protected override void OnCreated()
    {
        _cards = new CellList<ChestCard>(CardTemplate, Cards, onCreated: card => card.Turned = AfterTurn);
        DrawAgainButton.Price.Clicked.Add(_ =>
            ChestHandler.Open(_chest, _isSingle, (reward, price) => Open(_chest, _isSingle, reward, price), confirmedPrice: _paidPrice));
        DoneButton.Clicked.Add(_ => Close());
    }

    /// <summary>Updates the price, which may differ after a visit to the shop.</summary>
    protected override void OnShow()
    {
        if (DrawAgainButton.Object.ActiveSelf) ShowPrice();
    }

    private void Show(ShopChest chest, bool isSingle, FullReward reward, Money? paid)
    {
        (_chest, _isSingle, _paidPrice, _isOpening) = (chest, isSingle, paid, true);
        StopRoutines();
        (DrawAgainButton.Object.ActiveSelf, DoneButton.Object.ActiveSelf, TurnAllButton.ActiveSelf, Burst.ActiveSelf) = (false, false, false, false);
        _cards.HideAll();
        Chest.Show(chest.IsPremium);
        SoundManager.Instance.PlaySound(SoundType.OpenGacha);
        Start(OpenChest([.. reward.GetAll().SelectMany(SplitStack)]));
    }

    /// <summary>Splits stacks, so that each item gets its own card. Currencies stay together.</summary>
    private static IEnumerable<IInventoryEntry> SplitStack(IInventoryEntry item) =>
        item is Resource { Type: not ResourceType.Money } stack ? Enumerable.Repeat(new Resource(stack.Type, stack.Id, 1), (int)stack.Value) : [item];

    private IEnumerator<Wait> OpenChest(List<IInventoryEntry> items)
    {
        yield return Wait.RealSeconds(OpenDelaySeconds);
        Chest.Show(_chest.IsPremium, isOpen: true);
        Burst.ActiveSelf = true;
        _cards.Show([.. items.Index()], (card, item) =>
        {
            var (to, angle, scale) = items.Count == 1 ? (new Vector2(0, 70), 0, 1.4f) : LayoutOf(item.Index);
            card.Deal(item.Item, ChestOpening, to, angle, scale, DealIntervalSeconds * item.Index);
        });
        _isOpening = false;
        yield return Wait.RealSeconds(DealIntervalSeconds * items.Count + OpenDelaySeconds);
        TurnAllButton.ActiveSelf = FaceDownCount > 0;
        TurnLabel.Key = FaceDownCount > 1 ? "turn_all" : "turn_card";
    }

    /// <summary>Arranges the cards in two rows, each fanned out like a hand of cards.</summary>
    private static (Vector2 Position, float Angle, float Scale) LayoutOf(int cardIndex)
    {
        var (row, column) = (cardIndex / CardsPerRow, cardIndex % CardsPerRow - CardsPerRow / 2);
        return (new Vector2(column * (row == 0 ? 276 : 258), 236 - row * 364 - column * column * 9), column * -2.4f, 1);
    }

    private IEnumerator<Wait> TurnCards()
    {
        foreach (var card in _cards.Cells.Where(card => card.Object.ActiveSelf && !card.IsTurned).ToList())
        {
            card.Turn();
            yield return Wait.RealSeconds(card.IsAtLeastLegendary ? TurnIntervalSeconds * 8 : TurnIntervalSeconds);
        }
    }

    private void AfterTurn()
    {
        if (FaceDownCount > 0) return;
        TurnAllButton.ActiveSelf = false;
        (DrawAgainButton.Object.ActiveSelf, DoneButton.Object.ActiveSelf) = (true, true);
        DrawAgainTitle.Content = UtilityGame.Format("open_again".Localize(), _isSingle ? 1 : ShopChest.MultiDrawCount);
        ShowPrice();
        DoneButton.Show("draws_done".Localize(), icon: null, isEnabled: true, isGold: true);
        MainMenuCanvas.Instance?.ShowTopBarFor(PanelType.GachaScreen);
        MainMenuCanvas.ShowMoney(TopBarLayout.Gacha);
    }

    private void ShowPrice() => DrawAgainButton.Show(_chest, _isSingle, PlayerContext.Local, isGold: false);
}
