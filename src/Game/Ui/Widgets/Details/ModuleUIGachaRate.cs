namespace Eightfold;

/// <summary>Lists what a chest or a choice can give.</summary>
public sealed class ModuleUIGachaRate : AnimatorUGUIPanel
{
    [FromTemplate] private Text TitleTxt { get; set; } = null!;
    [FromTemplate] private Text OtherFunctionTxt { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards ModuleShowReward { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;

    /// <param name="description">Null shows none.</param>
    public void InitData(string titleString, string? description, IReadOnlyList<Resource> rewards)
    {
        TitleTxt.Content = titleString;
        OtherFunctionTxt.Object.ActiveSelf = description is not null;
        OtherFunctionTxt.Content = description ?? "";
        ModuleShowReward.GenerateRewards(rewards);
        View.ScrollTo(System.Numerics.Vector2.Zero);
    }
}
