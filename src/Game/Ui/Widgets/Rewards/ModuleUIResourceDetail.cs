namespace Eightfold;

/// <summary>Popup with the name, amount and description of a resource. For a rune, it shows the bonus instead of the amount.</summary>
public sealed class ModuleUIResourceDetail : AnimatedPanel
{
    private Action? _onAction;

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Image Frame { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text ValueText { get; set; } = null!;
    [FromTemplate] private Text DescriptionText { get; set; } = null!;

    [FromTemplate] private Button ActionButton { get; set; } = null!;
    [FromTemplate] private Text ActionText { get; set; } = null!;

    /// <param name="action">
    /// Called by the button, after the popup was closed. If it is null, the description is shown instead of the button.
    /// Without a description, the button is always shown.
    /// </param>
    public void Show(Resource resource, string buttonKey = TextKeys.OK, Action? action = null)
    {
        _onAction = action;
        Icon.Sprite = IconHelper.GetIcon(resource);
        IconOverlays.Show(Icon, resource);
        NameText.Content = ItemTexts.GetName(resource.Type, resource.Id);
        var rarity = ItemHelper.GetRarity(resource.Type, resource.Id);
        Frame.Sprite = ItemHelper.GetFrame(rarity);
        var runeBonus = resource.Type == ResourceType.Rune ? GameAssetPaths.RuneBonuses.Get()![resource.Id] : null;
        NameText.Color = runeBonus is null ? Color.White : ItemHelper.GetRarityColor(rarity);
        ValueText.Content = runeBonus is null ? UtilityGame.AbbreviateWithDecimals(resource.Value)
            : StatFormatter.FormatBonusWithStat(runeBonus.GetModifierStats()[0]);
        DescriptionText.Content = ItemTexts.GetDescription(resource.Type, resource.Id) + RewardDetails.DescribeSources(resource);
        ActionText.Content = buttonKey.Localize();
        var hasButton = action is not null || DescriptionText.Content.Length == 0;
        ActionButton.Object.ActiveSelf = hasButton;
        DescriptionText.Object.ActiveSelf = !hasButton;
    }

    /// <summary>Closes the popup and runs the action that the caller of <see cref="Show"/> has passed. Called by the template.</summary>
    public void RunAction()
    {
        var onAction = TakeCallback(ref _onAction);
        Close();
        onAction?.Invoke();
    }
}
