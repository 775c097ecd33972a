namespace Eightfold;

/// <summary>Player's balance of an event's own currency, with a button that opens the shop for it.</summary>
public sealed class MoneyBlock : EventBlock
{
    /// <summary>Screen where the currency is spent.</summary>
    public MainMenuPanelType Panel { get; set; }

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Held { get; set; } = null!;

    /// <summary>Notification badge, shown while the player can afford something.</summary>
    [FromTemplate] private SceneObject Badge { get; set; } = null!;

    public void Open() => MainMenuCanvas.Open(Panel);

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        Icon.Sprite = IconHelper.GetSpriteResource(TypeResources.Money, (int)live.Money);
        Held.Content = UtilityGame.ConvertKMT(DataAccountPlayer.Own.Info.GetMoney(live.Money));
        Badge.ActiveSelf = live.Waiting > 0;
    }
}
