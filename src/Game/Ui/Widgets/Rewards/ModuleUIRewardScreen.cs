namespace Eightfold;

/// <summary>Celebrates what was granted: one thing after another comes into the light. A press anywhere leaves.</summary>
public sealed class ModuleUIRewardScreen : ModuleNonAnimatorPanel
{
    private CellList<ModuleItemAccessory> _cells = null!;
    private Action? _closed;
    private bool _canClose = true;

    /// <summary>Until the first one is shown.</summary>
    public float SecondDelayShowReward { get; set; } = 0.4f;

    /// <summary>From the first one to the last, however many there are.</summary>
    public float VfxSecondExecuted { get; set; } = 0.4f;

    /// <summary>Until a press is taken for the wish to leave.</summary>
    public float SecondDelayClose { get; set; } = 1;

    public override bool CanClose => _canClose;

    [FromTemplate] private Template CellTemplate { get; set; } = null!;
    [FromTemplate] private Transform RewardParent { get; set; } = null!;
    [FromTemplate] private SceneObject TapToClose { get; set; } = null!;

    /// <summary>The name of the one thing, where there is only room for one.</summary>
    [FromTemplate] private Text? ResourceName { get; set; }

    public void Show(IReadOnlyList<ICellViewInventoryData> entries, Action? onClose)
    {
        // Whoever waits for what was shown until now waits no longer.
        Take(ref _closed)?.Invoke();
        _closed = onClose;
        _canClose = false;
        StopRoutines();
        _cells.HideAll();
        TapToClose.ActiveSelf = false;
        if (ResourceName.OrNull() is { } name) name.Content = UtilityGame.GetLocalizeFromType(entries[0].GetTypeResource(), entries[0].GetId());
        Start(Reveal(entries));
        After(Wait.RealSeconds(SecondDelayClose), () => _canClose = TapToClose.ActiveSelf = true);
    }

    public override void Close()
    {
        if (!_canClose) return;
        base.Close();
        Take(ref _closed)?.Invoke();
    }

    protected override void OnCreated() => _cells = new CellList<ModuleItemAccessory>(
        CellTemplate, RewardParent, made: cell => cell.SetOnClick(pressed => UtilityGame.ShowDetail(pressed.DataOfView!)));

    private IEnumerator<Wait> Reveal(IReadOnlyList<ICellViewInventoryData> entries)
    {
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
        yield return Wait.RealSeconds(SecondDelayShowReward);
        for (var i = 0; i < entries.Count; i++)
        {
            var cell = _cells.Show(i);
            cell.CanNotify = false;
            cell.LoadItem(entries[i]);
            yield return Wait.RealSeconds(VfxSecondExecuted / entries.Count);
        }
    }
}
