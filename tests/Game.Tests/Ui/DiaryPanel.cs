namespace Eightfold.Tests;

/// <summary>Test panel that records when it is shown, hidden and closed. It can refuse to close.</summary>
public sealed class DiaryPanel : AnimatedPanel
{
    public List<string> Calls { get; } = [];

    public bool BlocksClosing { get; set; }

    public override bool CanClose => !BlocksClosing;

    protected override void OnShow() => Calls.Add("show");

    protected override void OnHide() => Calls.Add("hide");

    protected internal override void OnAfterClose() => Calls.Add("after");
}
