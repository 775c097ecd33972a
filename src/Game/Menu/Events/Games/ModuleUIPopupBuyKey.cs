/*
 * Lets the player choose a number of maze keys and shows what they cost. Show stores the rules and
 * the remaining keys before it initialises the counter, because ShowPrice, which handles the
 * counter's changes, depends on both. The buy button closes the popup and passes the count to
 * EventMinigames.BuyKeys.
 */
namespace Eightfold;

/// <summary>Popup that sells keys for the maze of love.</summary>
public sealed class ModuleUIPopupBuyKey : AnimatedPanel
{
    private MazeRules? _rules;
    private int _keysLeft;

    [FromTemplate] private CountSelector Count { get; set; } = null!;
    [FromTemplate] private Text KeysLeft { get; set; } = null!;
    [FromTemplate] private PriceButton BuyButton { get; set; } = null!;

    public void Show()
    {
        if (LiveEvents.MazeOfLove is not { ActiveContext: { } context, TypedProgress: { } maze }
            || context.Get(AssetPaths.MazeRules) is not { } rules)
        {
            Close();
            return;
        }
        CloseAt(context.Run.EndTime);
        _rules = rules.Content;
        // Limits the affordable count below. With no keys left the counter's maximum is still 1,
        // and ShowPrice disables the button instead.
        _keysLeft = maze.RemainingKeys(context);
        KeysLeft.Content = UtilityGame.Format("number_left".Localize(), _keysLeft);
        // The maximum is what the player can afford. The initial value is what the player still needs to finish the round.
        Count.Init(Math.Max(1, DataAccountPlayer.Account.Info.CountAffordable(_rules.KeyPrice, _keysLeft)),
            _rules.CardsPerRound - maze.MazeProgress.OpenedRewardIds.Count - (int)DataAccountPlayer.Account.Info.GetMoney(MoneyType.ValentineKeyOfLove));
    }

    protected override void OnCreated()
    {
        Count.Changed += ShowPrice;
        BuyButton.Clicked.Add(_ =>
        {
            var count = Count.Value;
            Close();
            EventMinigames.BuyKeys(count);
        });
    }

    private void ShowPrice(int count)
    {
        if (_rules is null) return;
        // The price grows linearly: 3 keys at 50 each cost 150 of the same money type.
        var cost = new Money(_rules.KeyPrice.MoneyType, _rules.KeyPrice.Value * count);
        BuyButton.Show(cost.Value.Format(), IconHelper.GetIcon(ResourceType.Money, (int)cost.MoneyType), isEnabled: _keysLeft > 0, isGold: true,
            isUnaffordable: !ResourcesUtil.Instance.CanAfford(cost));
    }
}
