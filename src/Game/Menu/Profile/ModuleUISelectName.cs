namespace Eightfold;

/// <summary>Popup for renaming the account. The first change is free, later ones cost gems.</summary>
public sealed class ModuleUISelectName : AnimatorUGUIPanel
{
    /// <summary>Time until the popup accepts input. Then the text field gets the focus.</summary>
    private const float SecondsToField = 0.4f;

    [FromTemplate] private InputField InputField { get; set; } = null!;
    [FromTemplate] private Text NameStatus { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney ConfirmCost { get; set; } = null!;

    private static PlayerBasicInfo Player => DataAccountPlayer.Own.Info;

    private static Money Cost => Player.NameCost(DataAccountPlayer.Rules);

    public void Confirm()
    {
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ConfirmNotification);
        var name = InputField.Value;
        if (!PlayerBasicInfo.Config.IsValidName(name)) Say(Bounds(), Ink.Bad);
        else if (name == Player.Name) Say(Keys.CHANGE_NAME_DUPLICATE.Localize(), Ink.Bad);
        else if (!ResourcesUtil.Instance.IsEnough(Cost)) AndroidUtils.ShowToast(ThingTexts.NotEnough(Cost.MoneyType));
        else PopupManager_uGUI.Instance.OpenNotification(
            UtilityGame.Format((Cost.Value > 0 ? "be_called_for_ask" : "be_called_ask").Localize(), RichText.Escape(name),
                CurrencyTexts.Count([DataAccountPlayer.Rules.Account.ChangeNameCost])),
            () => AccountDataHandler.SetName(name, OnAnswered), isYesNo: true);
    }

    protected override void OnCreated()
    {
        InputField.CharacterFilter = (_, _, letter) => letter != ' ' && !BasicInfoConfig.ForbiddenInNames.Contains(letter);
        InputField.MaxLength = PlayerBasicInfo.Config.MaxCharacterOfName;
        InputField.Changed.Add(_ => Say(Bounds(), Ink.Pale));
    }

    protected override void OnShow()
    {
        InputField.Value = "";
        Say(Player.NameChangeCount == 0 ? Keys.CHANGE_NAME_FREE.Localize() : Bounds(), Ink.Pale);
        ConfirmCost.SetMoney(Cost);
        After(Wait.RealSeconds(SecondsToField), () => World.Pointers.Focus.Set(InputField));
    }

    private static string Bounds() =>
        UtilityGame.Format(Keys.CHANGE_NAME_DESC.Localize(), PlayerBasicInfo.Config.MinCharacterOfName, PlayerBasicInfo.Config.MaxCharacterOfName);

    private void OnAnswered(LogicCode answer)
    {
        if (answer != LogicCode.SUCCESS)
        {
            Say(answer.Localize(), Ink.Bad);
            return;
        }
        AndroidUtils.ShowToast(Keys.CHANGE_NAME_VALID.Localize());
        Withdraw();
    }

    private void Say(string text, Color color) => (NameStatus.Content, NameStatus.Color) = (text, color);
}
