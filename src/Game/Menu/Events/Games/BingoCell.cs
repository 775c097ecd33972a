using System.Numerics;

namespace Eightfold;

/// <summary>A quest of a bingo board. Once it is done, its cover is gone and one sees what was below.</summary>
public sealed class BingoCell : SceneComponent
{
    private const float SecondsToOpen = 0.6f;

    private bool _isTicked, _isOpening;

    /// <summary>What lies below the covers, cell by cell; nothing where the board itself is the picture.</summary>
    public List<Sprite> Pictures { get; set; } = [];

    /// <summary>A lid swings aside; other covers go upward.</summary>
    public bool IsLid { get; set; }

    [FromTemplate] private Text Quest { get; set; } = null!;
    [FromTemplate] private Text Progress { get; set; } = null!;
    [FromTemplate] private Image Bar { get; set; } = null!;
    [FromTemplate] private Transform Cover { get; set; } = null!;
    [FromTemplate] private Image? Picture { get; set; }
    [FromTemplate] private SceneObject Tick { get; set; } = null!;
    [FromTemplate] private Image Shine { get; set; } = null!;

    /// <param name="isWhole">All cells are done: nothing is to be ticked off any more, and one sees the picture.</param>
    internal void Show(int cell, string description, RandomQuestProgress quest, bool isWhole)
    {
        Quest.Content = description;
        Progress.Content = $"{UtilityGame.ConvertKMT(quest.Progress)}/{UtilityGame.ConvertKMT(quest.Required)}";
        Bar.Fill = Math.Clamp((float)quest.Progress / Math.Max(1, quest.Required), 0, 1);
        if (Picture.OrNull() is { } picture && Pictures.Count > 0) picture.Sprite = Pictures[cell % Pictures.Count];
        _isTicked = quest.IsDone && !isWhole;
        // The server's answer comes while it opens.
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
