using System.Numerics;

namespace Eightfold;

/// <summary>Quest on a bingo board. When it is completed, its cover opens and reveals an image.</summary>
public sealed class BingoCell : SceneComponent
{
    private const float SecondsToOpen = 0.6f;

    private bool _isTicked, _isOpening;

    /// <summary>Images below the covers, one for each cell; empty if the board itself has the image.</summary>
    public List<Sprite> Pictures { get; set; } = [];

    /// <summary>Whether the cover opens sideways like a lid. Others slide upwards.</summary>
    public bool IsLid { get; set; }

    [FromTemplate] private Text Quest { get; set; } = null!;
    [FromTemplate] private Text Progress { get; set; } = null!;
    [FromTemplate] private Image Bar { get; set; } = null!;
    [FromTemplate] private Transform Cover { get; set; } = null!;
    [FromTemplate] private Image? Picture { get; set; }
    [FromTemplate] private SceneObject Tick { get; set; } = null!;
    [FromTemplate] private Image Shine { get; set; } = null!;

    /// <param name="isWhole">Whether all quests are completed. The check marks are hidden then, so that the whole image is visible.</param>
    internal void Show(int cell, string description, RandomQuestProgress quest, bool isWhole)
    {
        Quest.Content = description;
        Progress.Content = $"{UtilityGame.ConvertKMT(quest.Progress)}/{UtilityGame.ConvertKMT(quest.Required)}";
        Bar.Fill = Math.Clamp((float)quest.Progress / Math.Max(1, quest.Required), 0, 1);
        if (Picture.OrNull() is { } picture && Pictures.Count > 0) picture.Sprite = Pictures[cell % Pictures.Count];
        _isTicked = quest.IsDone && !isWhole;
        // The server's response may arrive during the animation.
        if (!_isOpening) (Tick.ActiveSelf, Cover.Object.ActiveSelf) = (_isTicked, !quest.IsDone);
    }

    internal void LightUp(float delay)
    {
        _isOpening = Cover.Object.ActiveSelf = true;
        Tick.ActiveSelf = false;
        Cover.ScaleTo(IsLid ? new Vector3(0, 1, 1) : new Vector3(1, 0, 1), SecondsToOpen).From(Vector3.One)
            .Ease(IsLid ? Ease.InBack : Ease.InOutSine).Delay(delay).InRealTime()
            .OnStart(() => SoundManager.Instance.PlayAudioFile(World.Assets.Get<SoundClip>("event/pane"))).OnComplete(() =>
        {
            (_isOpening, Cover.Object.ActiveSelf, Cover.LocalScale, Tick.ActiveSelf) = (false, false, Vector3.One, _isTicked);
            Flash(0);
        });
    }

    internal void Flash(float delay) => Shine.FadeTo(0, 0.5f).From(0.8f).Delay(delay).InRealTime();
}
