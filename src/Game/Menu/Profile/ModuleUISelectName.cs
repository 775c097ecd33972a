/*
 * Checks a new account name in the popup, asks the player to confirm it and then sends it. Confirm
 * stops at the first failed check, and only a name that passes all of them reaches the question.
 * The answer comes back to OnAnswered, which closes the popup or shows the reason.
 */
namespace Eightfold;

/// <summary>Popup for renaming the account. The first change is free, later ones cost gems.</summary>
public sealed class ModuleUISelectName : AnimatedPanel
{
    [FromTemplate] private InputField InputField { get; set; } = null!;
    [FromTemplate] private Text NameStatus { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney ConfirmCost { get; set; } = null!;

    private static PlayerBasicInfo Player => DataAccountPlayer.Account.Info;

    /// <summary>
    /// Worked out anew at each use, so it follows the player's current number of changes.
    /// </summary>
    private static Money Cost => Player.NameChangeCost(DataAccountPlayer.Rules);

    public void Confirm()
    {
        SoundManager.Instance.PlaySound(SoundType.ConfirmNotification);
        var name = InputField.Value;
        // The checks on the name itself come before the one on money, so a bad name is reported
        // even if the player can't pay.
        if (!PlayerBasicInfo.Config.IsValidLength(name)) ShowStatus(GetLengthHint(), TextColors.Bad);
        else if (!BasicInfoConfig.HasValidCharacters(name)) ShowStatus(LogicCode.PLAYER_NAME_FORMAT_INVALID.Localize(), TextColors.Bad);
        else if (name == Player.Name) ShowStatus(TextKeys.NAME_IS_TAKEN.Localize(), TextColors.Bad);
        else if (!ResourcesUtil.Instance.CanAfford(Cost)) Toasts.Show(ItemTexts.GetNotEnoughMessage(Cost.MoneyType));
        else PopupManager.Instance.OpenNotification(
            UtilityGame.Format((Cost.Value > 0 ? "be_called_for_ask" : "be_called_ask").Localize(), RichText.Escape(name),
                CurrencyTexts.FormatAmount([DataAccountPlayer.Rules.AccountRules.ChangeNameCost])),
            () => AccountDataHandler.SetName(name, OnAnswered), isYesNo: true);
    }

    protected override void OnCreated()
    {
        // Drops spaces and forbidden characters during input. Confirm still checks the characters
        // of the whole name.
        InputField.CharacterFilter = (_, _, character) => character != ' ' && !BasicInfoConfig.ForbiddenNameCharacters.Contains(character);
        InputField.MaxLength = PlayerBasicInfo.Config.MaxNameLength;
        InputField.Changed.Add(_ => ShowStatus(GetLengthHint(), TextColors.Secondary));
    }

    protected override void OnShow()
    {
        // Emptied before the status is set, because the Changed handler writes the length hint
        // into the same text.
        InputField.Value = "";
        ShowStatus(Player.NameChangeCount == 0 ? TextKeys.NAME_CHANGE_IS_FREE.Localize() : GetLengthHint(), TextColors.Secondary);
        ConfirmCost.SetMoney(Cost);
        FocusAfterInputDelay(InputField);
    }

    private static string GetLengthHint() =>
        UtilityGame.Format(TextKeys.NAME_LENGTH_FORMAT.Localize(), PlayerBasicInfo.Config.MinNameLength, PlayerBasicInfo.Config.MaxNameLength);

    /// <summary>
    /// A refusal leaves the popup open with the typed name, so that the player can correct it.
    /// </summary>
    private void OnAnswered(LogicCode answer)
    {
        if (answer != LogicCode.SUCCESS)
        {
            ShowStatus(answer.Localize(), TextColors.Bad);
            return;
        }
        Toasts.Show(TextKeys.NAME_IS_VALID.Localize());
        CloseThis();
    }

    private void ShowStatus(string text, Color color) => (NameStatus.Content, NameStatus.Color) = (text, color);
}
