using System.Security.Cryptography;
using System.Text;

namespace Eightfold;

/// <summary>Says which version this is, and a code by which our support finds the player. A press copies the code.</summary>
public sealed class BuildVersion : SceneComponent
{
    [FromTemplate] private Text Text { get; set; } = null!;

    [FromTemplate] private Button Copy { get; set; } = null!;

    /// <summary>The guest's id itself is all that a login needs: nobody sees it.</summary>
    private static string SupportCode =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(UtilityGame.CalculateGuestId())))[..8];

    protected override void OnActivated() => Text.Content =
        $"{UtilityGame.Format("support_code".Localize(), SupportCode)}\n{Keys.VERSION.Localize()} {UtilityGame.GetVersion()}";

    protected override void OnCreated() => Copy.Clicked.Add(_ =>
    {
        World.Input.Clipboard = SupportCode;
        AndroidUtils.ShowToast(Keys.COPIED_TO_CLIPBOARD.Localize());
    });
}
