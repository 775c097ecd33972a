namespace Eightfold;

/// <summary>Details of an upgradeable skill or stat: values now and at the next level, and the price of the upgrade.</summary>
public sealed class UpgradePanel : SceneComponent
{
    private const float DisabledAlpha = 0.35f;

    private CellList<UpgradeValueRow> _lines = null!;

    /// <summary>Called with the number of levels to buy.</summary>
    public Action<int>? UpgradeRequested { get; set; }

    /// <summary>Button that buys one level.</summary>
    [FromTemplate] public Button UpgradeButton { get; private set; } = null!;

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Transform Lines { get; set; } = null!;
    [FromTemplate] private Template LineTemplate { get; set; } = null!;

    /// <summary>Buttons for upgrading.</summary>
    [FromTemplate] private SceneObject UpgradeButtons { get; set; } = null!;

    [FromTemplate] private Button UpgradeTenButton { get; set; } = null!;

    /// <summary>Prices of one level, by currency.</summary>
    [FromTemplate] private PriceLabel[] Prices { get; set; } = [];

    /// <summary>Prices of ten levels, by currency.</summary>
    [FromTemplate] private PriceLabel[] TenPrices { get; set; } = [];

    /// <summary>Label and price on the button that buys ten levels.</summary>
    [FromTemplate] private UiGroup TenButtonContent { get; set; } = null!;

    /// <summary>Message that replaces the buttons.</summary>
    [FromTemplate] private SceneObject MessageBar { get; set; } = null!;

    [FromTemplate] private Text MessageText { get; set; } = null!;
    [FromTemplate] private Image MessageIcon { get; set; } = null!;

    /// <param name="description">Description; empty if there is none.</param>
    public void Show(Sprite? icon, Color color, string title, string level, string description, IReadOnlyList<UpgradeValue> lines)
    {
        (Icon.Sprite, Icon.Color) = (icon, color);
        (Title.Content, Level.Content, Description.Content) = (title, level, description);
        Description.Object.ActiveSelf = description.Length > 0;
        _lines.Show(lines, (line, value) => line.Show(value));
    }

    /// <param name="next">Change to the account for one more level, with its price.</param>
    /// <param name="nextTen">Change to the account for ten more levels, with its price.</param>
    /// <param name="canBuyTen">
    /// Whether the hero's level allows ten more levels. If not, the button is faded, but can still be pressed for an
    /// explanation.
    /// </param>
    public void ShowPrices(AccountChange next, AccountChange nextTen, bool canBuyTen)
    {
        (UpgradeButtons.ActiveSelf, MessageBar.ActiveSelf) = (true, false);
        var isEnough = ResourcesUtil.Instance.CanAfford([.. next.Costs]);
        UpgradeButton.Interactable = UpgradeTenButton.Interactable = isEnough;
        foreach (var price in Prices) price.Color = isEnough ? TextColors.OnGold : TextColors.Secondary;
        Show(Prices, next);
        Show(TenPrices, nextTen);
        TenButtonContent.Alpha = canBuyTen ? 1 : DisabledAlpha;
    }

    /// <summary>Shows why no upgrade is possible. An empty reason hides the message, for skills that have no levels.</summary>
    public void ShowReason(string reason, bool isMaxLevel = false)
    {
        (UpgradeButtons.ActiveSelf, MessageBar.ActiveSelf) = (false, reason.Length > 0);
        MessageText.Content = isMaxLevel ? $"<color={TextColors.Good}>{reason}</color>" : reason;
        MessageIcon.Sprite = World.Assets.Sprite(isMaxLevel ? "common/glyph_check" : "common/glyph_lock");
    }

    private static void Show(PriceLabel[] prices, AccountChange change)
    {
        for (var i = 0; i < prices.Length; i++) prices[i].Show(change.Costs.ElementAtOrDefault(i));
    }

    protected override void OnCreated()
    {
        _lines = new CellList<UpgradeValueRow>(LineTemplate, Lines);
        UpgradeButton.Clicked.Add(_ => UpgradeRequested?.Invoke(1));
        UpgradeTenButton.Clicked.Add(_ => UpgradeRequested?.Invoke(10));
    }
}
