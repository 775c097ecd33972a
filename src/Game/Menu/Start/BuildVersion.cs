namespace Eightfold;

/// <summary>Shows the version, and a code that identifies the player for our support. A press copies the code.</summary>
public sealed class BuildVersion : SceneComponent
{
    [FromTemplate] private Text Text { get; set; } = null!;

    [FromTemplate] private Button CopyButton { get; set; } = null!;

    protected override void OnActivated() => Text.Content =
        $"{UtilityGame.Format("support_code".Localize(), Edition.SupportCode)}\n{TextKeys.VERSION.Localize()} {UtilityGame.GetVersion()}";

    protected override void OnCreated() => CopyButton.Clicked.Add(_ =>
    {
        World.Input.Clipboard = Edition.SupportCode;
        Toasts.Show(TextKeys.COPIED_TO_CLIPBOARD.Localize());
    });
}
