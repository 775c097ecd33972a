/*
 * Draws a random code on each show, compares the typed text with it on OK, and deletes the account
 * only on an exact match; otherwise a toast gives the reason and the panel closes.
 */
namespace Eightfold;

/// <summary>Final confirmation for deleting the account. The player has to type a random code.</summary>
public sealed class AccountDeletionPopup : AnimatedPanel
{
    private const int CodeLength = 5;

    private string _code = "";

    [FromTemplate] private Text CodeText { get; set; } = null!;
    [FromTemplate] private InputField CodeInput { get; set; } = null!;

    public void OnClickOK()
    {
        if (CodeInput.Value == _code)
        {
            AccountDataHandler.DeleteAccount();
            return;
        }
        Toasts.Show((CodeInput.Value.Length == 0 ? "captcha_can_not_empty" : "wrong_captcha").Localize());
        Close();
    }

    protected override void OnCreated()
    {
        CodeInput.MaxLength = CodeLength;
        // The comparison is case-sensitive and the code holds only capitals, so typing "abcde" can
        // match ABCDE.
        CodeInput.Changed.Add(text => CodeInput.Value = text.ToUpperInvariant());
    }

    /// <summary>Creates a new code each time.</summary>
    protected override void OnShow()
    {
        // Next(26) gives 0 to 25, hence letters A to Z.
        CodeText.Content = _code = string.Concat(Enumerable.Range(0, CodeLength).Select(_ => (char)('A' + Random.Shared.Next(26))));
        CodeInput.Value = "";
        FocusAfterInputDelay(CodeInput);
    }
}
