namespace Eightfold;

/// <summary>
/// Plays any animation of any unit, including the effects that its events trigger: dust, camera shake, after-images and
/// sounds. The unit takes the place of the training hero.
/// </summary>
public sealed class AnimationViewer : SceneComponent, IListSource
{
    private const float RowHeight = 46;

    /// <summary>Seconds for which an animation that doesn't loop stays in its last pose before it is repeated.</summary>
    private const float RepeatDelaySeconds = 0.7f;

    private string[] _units = [];
    private string[] _animations = [];
    private SceneObject? _unitObject;
    private TrackEntry? _entry;
    private int _selectedIndex;
    private float _secondsSinceEnd;
    private float _speed = 1;

    public int Count => _animations.Length;

    /// <summary>Scene whose hero and controls are hidden while the page is open.</summary>
    [FromTemplate] private TrainingScene? Training { get; set; }
    [FromTemplate] private SceneObject? Controls { get; set; }
    /// <summary>Template for the unit that plays the animations.</summary>
    [FromTemplate] private Template Figure { get; set; } = null!;
    [FromTemplate] private Template Row { get; set; } = null!;
    [FromTemplate] private SceneObject Page { get; set; } = null!;
    [FromTemplate] private DropDown Units { get; set; } = null!;
    [FromTemplate] private ListView View { get; set; } = null!;
    [FromTemplate] private AnimationTimeline Timeline { get; set; } = null!;

    private Skeleton Skeleton => _unitObject!.Get<Skeleton>()!;

    public float SizeOf(int index) => RowHeight;

    public ListCell CellAt(ListView list, int index)
    {
        var row = list.TakeCell<AnimationRow>(Row);
        row.Show(_animations[index], index == _selectedIndex, Choose);
        return row;
    }

    /// <summary>Opens the page and hides the training hero, or closes the page and shows the hero again.</summary>
    public void Switch()
    {
        Page.ActiveSelf = !Page.ActiveSelf;
        Training!.Enabled = Training.Hero.Object.ActiveSelf = Controls!.ActiveSelf = !Page.ActiveSelf;
        if (Page.ActiveSelf)
        {
            // The request has ended when the page was closed.
            SetSpeed(_speed);
            Training.Hero.DismissPet();
            ShowUnit(Units.SelectedIndex);
            return;
        }
        Training.Hero.ActivatePet();
        _unitObject!.Destroy();
    }

    public void ShowUnit(int unitIndex)
    {
        _unitObject.OrNull()?.Destroy();
        var hero = Training!.Hero.Transform;
        _unitObject = Figure.Create(hero.Position, hero.Rotation);
        Skeleton.Data = World.Assets.Get<SkeletonData>(_units[unitIndex]);
        _animations = [.. Skeleton.Data!.Animations];
        View.Reload();
        Choose(Math.Max(0, Array.IndexOf(_animations, "idle")));
    }

    /// <summary>Called by the slider: sets the playback speed, as a factor of the normal speed.</summary>
    public void SetSpeed(float speed) => World.Time.Scale.Request(nameof(AnimationViewer), _speed = speed, Page);

    protected override void OnCreated()
    {
        _units = [.. World.Assets.FindFiles("rigs", ".svg").Select(file => file["rigs/".Length..^".svg".Length])];
        Units.Options = _units;
        Units.SetSilently(Math.Max(0, Array.IndexOf(_units, "vuru")));
        View.Source = this;
    }

    protected override void OnEveryFrame()
    {
        if (World.Input.WentDown(Key.F1)) Switch();
        if (!Page.ActiveSelf || _entry is not { } entry) return;
        if (World.Input.WentDown(Key.Down)) MoveSelection(1);
        if (World.Input.WentDown(Key.Up)) MoveSelection(Count - 1);
        Timeline.Time = entry.Loops ? entry.Time % entry.LengthSeconds : Math.Min(entry.Time, entry.LengthSeconds);
        if (entry.Loops || entry.Time < entry.LengthSeconds) return;
        if ((_secondsSinceEnd += World.Time.Delta) > RepeatDelaySeconds) Play();
    }

    public void Choose(int animationIndex)
    {
        _selectedIndex = animationIndex;
        View.Reload(keepPosition: true);
        Timeline.Show(Skeleton.Data!, _animations[animationIndex]);
        Play();
    }

    private void MoveSelection(int rows)
    {
        Choose((_selectedIndex + rows) % Count);
        View.ScrollToRow(_selectedIndex, viewPoint: 0.5f, rowPoint: 0.5f);
    }

    private void Play()
    {
        _secondsSinceEnd = 0;
        Skeleton.ResetPose();
        var name = _animations[_selectedIndex];
        _entry = Skeleton.Play(0, name, Skeleton.Data!.Loops(name));
    }
}
