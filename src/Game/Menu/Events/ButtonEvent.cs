using System.Globalization;

namespace Eightfold;

/// <summary>Leads to the page of an event: its name, how long it lasts, and how much waits there.</summary>
public sealed class ButtonEvent : SceneComponent
{
    private EventTab _page = null!;

    public Action<EventTab>? Chosen { get; set; }

    [FromTemplate] private Toggle Toggle { get; set; } = null!;
    [FromTemplate] private Text EventName { get; set; } = null!;
    [FromTemplate] private Text TimeEvent { get; set; } = null!;
    [FromTemplate] private SceneObject Badge { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;

    public void Show(EventTab page, bool isSelected)
    {
        var live = page.Live;
        var left = live.Now!.Value.Run.EndTime - live.Now.Value.Now;
        _page = page;
        EventName.Content = page.Name.Localize();
        TimeEvent.Content = TimeHelper.ToTimeSpanString(left);
        TimeEvent.Color = left < TimeHelper.SecondsInDay ? Ink.Bad : Ink.Pale;
        Badge.ActiveSelf = live.Waiting > 0 && page.Name == live.Pages[0];
        Count.Content = live.Waiting.ToString(CultureInfo.InvariantCulture);
        if (isSelected) Toggle.On = true;
    }

    protected override void OnCreated() => Toggle.WhenOn(() => Chosen?.Invoke(_page));
}
