namespace Eightfold;

/// <summary>The hero has fallen and may stand up again. Who doesn't choose in time stands up for nothing, or not at all.</summary>
public sealed class ModuleUIRevive : AnimatorUGUIPanel
{
    private Action? _accept;
    private Action? _decline;
    private bool _isFree;
    private Tween? _countdown;

    [FromTemplate] private Text Content { get; set; } = null!;

    /// <summary>Time left to choose.</summary>
    [FromTemplate] private ProgressBar Remaining { get; set; } = null!;

    [FromTemplate] private SceneObject FreeButton { get; set; } = null!;
    [FromTemplate] private SceneObject ChooseGroup { get; set; } = null!;
    [FromTemplate] private BtnGoldGem Confirm { get; set; } = null!;

    [FromTemplate] private Text ReviveLimit { get; set; } = null!;

    public void Show(ReviveConfig rules, bool isFree, Action accept, Action decline)
    {
        (_isFree, _accept, _decline) = (isFree, accept, decline);
        Content.Key = isFree ? "revive_free" : "revive_paid";
        FreeButton.ActiveSelf = isFree;
        ReviveLimit.Content = isFree || ManagerModeBase.Instance is not { } battle ? "" : UtilityGame.Format("time_left".Localize(), rules.ReviveLimit - battle.ReviveNumber);
        ChooseGroup.ActiveSelf = !isFree;
        Confirm.Currency = rules.CostRevive.MoneyType;
        Confirm.Init((int)rules.CostRevive.Value);
        if (ResourcesUtil.Instance.IsEnough(rules.CostRevive)) Confirm.Active();
        else Confirm.UnActive();
        _countdown = Object.Count(1, 0, rules.TimeChoiceRevive, Remaining.Jump).InRealTime().OnComplete(Close);
    }

    public void ConfirmOnClick() => Choose(isRevived: true);

    public override void Close() => Choose(_isFree);

    protected override void OnHide() => _countdown?.Kill();

    private void Choose(bool isRevived)
    {
        if (!IsOpened) return;
        var chosen = isRevived ? _accept : _decline;
        (_accept, _decline) = (null, null);
        base.Close();
        chosen?.Invoke();
    }
}
