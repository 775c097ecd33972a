namespace Eightfold;

/// <summary>Says which version this is, and a code by which our support finds the player. A press copies the code.</summary>
public sealed class BuildVersion : SceneComponent
{
    [FromTemplate] private Text Text { get; set; } = null!;

    [FromTemplate] private Button Copy { get; set; } = null!;

    protected override void OnActivated() => Text.Content =
        $"{UtilityGame.Format("support_code".Localize(), Edition.SupportCode)}\n{Keys.VERSION.Localize()} {UtilityGame.GetVersion()}";

    protected override void OnCreated() => Copy.Clicked.Add(_ =>
    {
        World.Input.Clipboard = Edition.SupportCode;
        AndroidUtils.ShowToast(Keys.COPIED_TO_CLIPBOARD.Localize());
    });
}
