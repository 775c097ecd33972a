namespace Eightfold;

/// <summary>How much the player has of an event's own money, and where he gets something for it.</summary>
public sealed class MoneyBlock : EventBlock
{
    /// <summary>There it is spent.</summary>
    public MainMenuPanelType Panel { get; set; }

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Held { get; set; } = null!;

    /// <summary>It is enough for something.</summary>
    [FromTemplate] private SceneObject Badge { get; set; } = null!;

    public void Open() => MainMenuCanvas.Open(Panel);

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        Icon.Sprite = IconHelper.GetSpriteResource(TypeResources.Money, (int)live.Money);
        Held.Content = UtilityGame.ConvertKMT(DataAccountPlayer.Own.Info.GetMoney(live.Money));
        Badge.ActiveSelf = live.Waiting > 0;
    }
}
