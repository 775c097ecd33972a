/*
 * Plays the opening of a chest and lets the player turn the drawn cards. Show resets the panel and
 * starts OpenChest, which waits, deals the cards and then offers the button that turns the rest.
 * Each turned card reports back to AfterTurn, and the last one brings up the buttons for another
 * draw and for leaving. Lying, counted from the cards themselves, decides both that step and
 * whether the screen can close.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Result of a draw: the chest opens, cards fly out of it, and the player turns them one by one or all at once.</summary>
public sealed class ModuleUIGachaScreen : ModuleNonAnimatorPanel
{
    private const int InRow = 5;
    private const float UntilOpen = 0.5f;
    private const float BetweenCards = 0.06f;
    private const float BetweenTurns = 0.08f;

    /// <summary>Position of the chest's opening, relative to the centre of the screen.</summary>
    private static readonly Vector2 OutOfChest = new(0, -380);

    private CellList<CardGacha> _cards = null!;
    private ShopGachaPack _chest = null!;
    private bool _isSingle;
    /// <summary>
    /// Price handed over by the previous draw, passed on as the agreed one for the next; null if
    /// the opener gave none.
    /// </summary>
    private Money? _paid;
    /// <summary>
    /// True from Show until the cards are dealt. No card is visible in that time, so Lying is 0 and
    /// alone wouldn't keep the screen open.
    /// </summary>
    private bool _isOpening;

    /// <summary>Only when all cards are face up.</summary>
    public override bool CanClose => !_isOpening && Lying == 0;

    [FromTemplate] private ChestFigure Chest { get; set; } = null!;
    [FromTemplate] private SceneObject Burst { get; set; } = null!;
    [FromTemplate] private Template CardTemplate { get; set; } = null!;
    [FromTemplate] private Transform Cards { get; set; } = null!;
    [FromTemplate] private SceneObject TurnAllButton { get; set; } = null!;
    [FromTemplate] private Text TurnLabel { get; set; } = null!;
    [FromTemplate] private DrawButton Again { get; set; } = null!;
    [FromTemplate] private Text AgainTitle { get; set; } = null!;
    [FromTemplate] private PriceButton Done { get; set; } = null!;

    /// <summary>
    /// Skips inactive cells, so that cards hidden since a larger draw don't count as face down.
    /// </summary>
    private int Lying => _cards.Cells.Count(card => card.Object.ActiveSelf && !card.IsTurned);

    /// <summary>Opens the screen in place of the current one.</summary>
    public static void Open(ShopGachaPack chest, bool isSingle, FullReward reward, Money? paid = null) =>
        MainMenuCanvas.Open<ModuleUIGachaScreen>(MainMenuPanelType.GachaScreen)?.Show(chest, isSingle, reward, paid);

    /// <summary>Called by the template.</summary>
    public void TurnAll()
    {
        // Hidden before the routine starts, so that a second press can't start another one
        // alongside it.
        TurnAllButton.ActiveSelf = false;
        Start(TurnOneAfterTheOther());
    }

    protected override void OnCreated()
    {
        _cards = new CellList<CardGacha>(CardTemplate, Cards, made: card => card.Turned = AfterTurn);
        // Repeats the draw with the same chest and size, then reopens this screen with the new
        // reward and price.
        Again.Price.Clicked.Add(_ => ChestHandler.Open(_chest, _isSingle, (reward, price) => Open(_chest, _isSingle, reward, price), agreed: _paid));
        Done.Clicked.Add(_ => Close());
    }

    /// <summary>Updates the price, which may differ after a visit to the shop.</summary>
    protected override void OnShow()
    {
        if (Again.Object.ActiveSelf) ShowPrice();
    }

    private void Show(ShopGachaPack chest, bool isSingle, FullReward reward, Money? paid)
    {
        (_chest, _isSingle, _paid, _isOpening) = (chest, isSingle, paid, true);
        // A routine left from the previous draw could otherwise act on the newly dealt cards.
        StopRoutines();
        (Again.Object.ActiveSelf, Done.Object.ActiveSelf, TurnAllButton.ActiveSelf, Burst.ActiveSelf) = (false, false, false, false);
        _cards.HideAll();
        Chest.Show(chest.IsPremium);
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.OpenGacha);
        Start(OpenChest([.. reward.GetDataShow().SelectMany(Each)]));
    }

    /// <summary>Splits stacks, so that each item gets its own card. Currencies stay together.</summary>
    private static IEnumerable<ICellViewInventoryData> Each(ICellViewInventoryData thing) =>
        thing is Resource { Type: not TypeResources.Money } heap ? Enumerable.Repeat(new Resource(heap.Type, heap.Id, 1), (int)heap.Value) : [thing];

    private IEnumerator<Wait> OpenChest(List<ICellViewInventoryData> things)
    {
        yield return Wait.RealSeconds(UntilOpen);
        Chest.Show(_chest.IsPremium, isOpen: true);
        Burst.ActiveSelf = true;
        _cards.Show([.. things.Index()], (card, thing) =>
        {
            // Goes by the number of cards, not by _isSingle: a single draw of a stack of 3 is
            // split and fanned out as three cards.
            var (to, angle, scale) = things.Count == 1 ? (new Vector2(0, 70), 0, 1.4f) : PlaceOf(thing.Index);
            card.Deal(thing.Item, OutOfChest, to, angle, scale, BetweenCards * thing.Index);
        });
        _isOpening = false;
        // Grows with the number of cards: ten take 0.06 * 10 + 0.5 = 1.1 seconds.
        yield return Wait.RealSeconds(BetweenCards * things.Count + UntilOpen);
        // Counted only now, because the player may have turned cards during the wait.
        TurnAllButton.ActiveSelf = Lying > 0;
        TurnLabel.Key = Lying > 1 ? "turn_all" : "turn_card";
    }

    /// <summary>Arranges the cards in two rows, each fanned out like a hand of cards.</summary>
    private static (Vector2 Place, float Angle, float Scale) PlaceOf(int card)
    {
        // Columns run from -2 to 2 around the centre. Card 0 lands at (-552, 200) with angle 4.8,
        // card 7 at (0, -128) with angle 0.
        var (row, column) = (card / InRow, card % InRow - InRow / 2);
        return (new Vector2(column * (row == 0 ? 276 : 258), 236 - row * 364 - column * column * 9), column * -2.4f, 1);
    }

    private IEnumerator<Wait> TurnOneAfterTheOther()
    {
        // ToList fixes the set before the first turn, so the filter isn't evaluated again between
        // waits.
        foreach (var card in _cards.Cells.Where(card => card.Object.ActiveSelf && !card.IsTurned).ToList())
        {
            card.Turn();
            // A great card holds up the next one for 0.64 seconds instead of 0.08.
            yield return Wait.RealSeconds(card.IsGreat ? BetweenTurns * 8 : BetweenTurns);
        }
    }

    private void AfterTurn()
    {
        if (Lying > 0) return;
        // Still visible if the player turned the last cards by hand.
        TurnAllButton.ActiveSelf = false;
        (Again.Object.ActiveSelf, Done.Object.ActiveSelf) = (true, true);
        AgainTitle.Content = UtilityGame.Format("open_again".Localize(), _isSingle ? 1 : ShopGachaPack.MultiDrawCount);
        ShowPrice();
        Done.Show("draws_done".Localize(), icon: null, isOn: true, isGold: true);
        MainMenuCanvas.Instance?.ReShowTopBar(MainMenuPanelType.GachaScreen);
        MainMenuCanvas.ShowMoney(TopBarLayout.Gacha);
    }

    private void ShowPrice() => Again.Show(_chest, _isSingle, PlayerContext.Local, isGold: false);
}
