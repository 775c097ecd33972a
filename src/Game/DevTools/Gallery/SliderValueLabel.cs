namespace Eightfold;

/// <summary>Shows the value of a slider as text.</summary>
public sealed class SliderValueLabel : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;

    protected override void OnCreated()
    {
        var slider = Object.Get<Slider>()!;
        slider.Changed.Add(Show);
        Show(slider.Value);
    }

    private void Show(float value) => Label.Write($"{value:0}");
}
