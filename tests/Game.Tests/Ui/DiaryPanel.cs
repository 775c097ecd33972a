namespace Eightfold.Tests;

/// <summary>Test panel that records when it is shown, hidden and closed. It can refuse to close.</summary>
public sealed class DiaryPanel : AnimatorUGUIPanel
{
    public List<string> Diary { get; } = [];

    public bool Refuses { get; set; }

    public override bool CanClose => !Refuses;

    protected override void OnShow() => Diary.Add("show");

    protected override void OnHide() => Diary.Add("hide");

    protected internal override void OnAfterClose() => Diary.Add("after");
}
