using System.Numerics;

namespace Eightfold;

/// <summary>Quest on a bingo board. When it is completed, its cover opens and reveals an image.</summary>
public sealed class BingoCell : SceneComponent
{
    private const float OpenSeconds = 0.6f;

    private bool _hasCheckMark, _isOpening;

    /// <summary>Images below the covers, one for each cell; empty if the board itself has the image.</summary>
    public List<Sprite> Images { get; set; } = [];

    /// <summary>Whether the cover opens sideways like a lid. Others slide upwards.</summary>
    public bool OpensSideways { get; set; }

    [FromTemplate] private Text Quest { get; set; } = null!;
    [FromTemplate] private Text Progress { get; set; } = null!;
    [FromTemplate] private Image Bar { get; set; } = null!;
    [FromTemplate] private Transform Cover { get; set; } = null!;
    [FromTemplate] private Image? HiddenImage { get; set; }
    [FromTemplate] private SceneObject CheckMark { get; set; } = null!;
    [FromTemplate] private Image FlashImage { get; set; } = null!;

    /// <param name="isBoardComplete">Whether all quests are completed. The check marks are hidden then, so that the whole image is visible.</param>
    internal void Show(int cellIndex, string description, RandomQuestProgress quest, bool isBoardComplete)
    {
        Quest.Content = description;
        // The progress can exceed the required amount, which stays visible until the cover has opened.
        var progress = Math.Min(quest.Progress, quest.RequiredAmount);
        Progress.Content = $"{UtilityGame.AbbreviateWithDecimals(progress)}/{UtilityGame.AbbreviateWithDecimals(quest.RequiredAmount)}";
        Bar.FillAmount = (float)progress / Math.Max(1, quest.RequiredAmount);
        if (HiddenImage.OrNull() is { } hiddenImage && Images.Count > 0) hiddenImage.Sprite = Images[cellIndex % Images.Count];
        _hasCheckMark = quest.IsDone && !isBoardComplete;
        // The server's response may arrive while the cover opens. The animation then sets these objects at its end.
        if (!_isOpening) (CheckMark.ActiveSelf, Cover.Object.ActiveSelf) = (_hasCheckMark, !quest.IsDone);
    }

    internal void Reveal(float delay)
    {
        _isOpening = Cover.Object.ActiveSelf = true;
        CheckMark.ActiveSelf = false;
        Cover.ScaleTo(OpensSideways ? new Vector3(0, 1, 1) : new Vector3(1, 0, 1), OpenSeconds).From(Vector3.One)
            .Ease(OpensSideways ? Ease.InBack : Ease.InOutSine).Delay(delay).InRealTime()
            .OnStart(() => SoundManager.Instance.PlayClip(World.Assets.Get<SoundClip>("event/pane"))).OnComplete(() =>
        {
            (_isOpening, Cover.Object.ActiveSelf, Cover.LocalScale, CheckMark.ActiveSelf) = (false, false, Vector3.One, _hasCheckMark);
            Flash(0);
        });
    }

    internal void Flash(float delay) => FlashImage.FadeTo(0, 0.5f).From(0.8f).Delay(delay).InRealTime();
}
