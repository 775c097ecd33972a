namespace Eightfold;

/// <summary>Popup that sells keys for the maze of love.</summary>
public sealed class ModuleUIPopupBuyKey : AnimatorUGUIPanel
{
    private MazeRules? _rules;
    private int _left;

    [FromTemplate] private ItemCount Count { get; set; } = null!;
    [FromTemplate] private Text Left { get; set; } = null!;
    [FromTemplate] private PriceButton BuyButton { get; set; } = null!;

    public void Show()
    {
        if (LiveEvents.MazeOfLove is not { Now: { } now, Player: { } maze } || now.Get(Loaders.EventValentineMazeConfigData) is not { } rules)
        {
            Close();
            return;
        }
        WithdrawAt(now.Run.EndTime);
        _rules = rules.Content;
        _left = maze.KeysLeft(now);
        Left.Content = UtilityGame.Format("number_left".Localize(), _left);
        // The maximum is what the player can afford. The initial value is what he needs to finish the round.
        Count.Init(Math.Max(1, DataAccountPlayer.Own.Info.CountAffordable(_rules.Price, _left)),
            _rules.NumberCard - maze.ValentineCardOpenData.RewardOpened.Count - (int)DataAccountPlayer.Own.Info.GetMoney(MoneyType.ValentineKeyOfLove));
    }

    protected override void OnCreated()
    {
        Count.Changed += ShowPrice;
        BuyButton.Clicked.Add(_ =>
        {
            var count = Count.Value;
            Close();
            EventGames.BuyKeys(count);
        });
    }

    private void ShowPrice(int count)
    {
        if (_rules is null) return;
        var cost = new Money(_rules.Price.MoneyType, _rules.Price.Value * count);
        BuyButton.Show(cost.Value.Format(), IconHelper.GetSpriteResource(TypeResources.Money, (int)cost.MoneyType), isOn: _left > 0, isGold: true,
            isTooDear: !ResourcesUtil.Instance.IsEnough(cost));
    }
}
