/*
 * Fits a fixed set of input fields to one request and, on a click, passes their contents to the
 * callback as numbers in the order of the request's values.
 */
namespace Eightfold;

/// <summary>A change that developers can ask for, with a field for each of its values.</summary>
public sealed class CheatRow : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;

    [FromTemplate] private SceneObject Fields { get; set; } = null!;

    [FromTemplate] private Button Go { get; set; } = null!;

    public void Show(CheatRequest request, Action<long[]> ask)
    {
        Label.Content = request.Kind.ToString().Replace('_', ' ');
        var fields = new List<InputField>();
        Fields.GetAllInChildren(fields);
        for (var i = 0; i < fields.Count; i++)
        {
            fields[i].Object.ActiveSelf = i < request.Values.Length;
            if (i < request.Values.Length) fields[i].Object.Child("view/placeholder")!.Get<Text>()!.Content = request.Values[i].Name;
        }
        // Text that isn't a whole number, such as an empty field, counts as 0, so later values
        // keep their positions.
        Go.Clicked.Add(_ => ask([.. fields.Take(request.Values.Length).Select(field => long.TryParse(field.Value, out var value) ? value : 0)]));
    }
}
