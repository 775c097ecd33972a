/*
 * Guards account deletion with a random five-letter code that is redrawn on each show, so a wrong
 * or empty entry closes the panel and the next attempt faces a new code.
 */
namespace Eightfold;

/// <summary>Final confirmation for deleting the account. The player has to type a random code.</summary>
public sealed class ModuleUIDeletePopup : AnimatorUGUIPanel
{
    private const int CodeLength = 5;

    private string _code = "";

    [FromTemplate] private Text CapChaText { get; set; } = null!;
    [FromTemplate] private InputField InputText { get; set; } = null!;

    public void OnClickOK()
    {
        // Exact, case-sensitive match; spaces are not trimmed.
        if (InputText.Value == _code)
        {
            AccountDataHandler.DeleteAccount();
            return;
        }
        AndroidUtils.ShowToast((InputText.Value.Length == 0 ? "captcha_can_not_empty" : "wrong_captcha").Localize());
        Close();
    }

    protected override void OnCreated()
    {
        InputText.MaxLength = CodeLength;
        // Capitals are forced because the code has only A to Z: "qwert" becomes QWERT before it is
        // compared.
        InputText.Changed.Add(text => InputText.Value = text.ToUpperInvariant());
    }

    /// <summary>Creates a new code each time.</summary>
    protected override void OnShow()
    {
        CapChaText.Content = _code = string.Concat(Enumerable.Range(0, CodeLength).Select(_ => (char)('A' + Random.Shared.Next(26))));
        InputText.Value = "";
    }
}
