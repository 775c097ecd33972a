#!/usr/bin/env dotnet
#:property PublishAot=false
// Converts the icons in the .draw files of this folder to SVG:
//   dotnet draw.cs [SHEET.svg [PATH]]
//   With SHEET.svg, it also writes a contact sheet of all icons, or of those whose path begins with PATH.
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.RegularExpressions;

var here = Folder();
// Tones of each colour, from a line such as "colour gold #FFE9A6 #FFC24F". Tone 1 is at index 0.
var colours = new Dictionary<string, string[]>();
var shapes = new Dictionary<string, List<string>>();
var icons = new SortedDictionary<string, List<string>>(StringComparer.Ordinal);

// All files are read before anything is drawn, so an icon can use shapes and colours from any
// file. If a name is defined twice, the later definition wins, and the sorted order makes that
// predictable.
foreach (var file in Directory.GetFiles(here, "*.draw").Order(StringComparer.Ordinal)) Read(file);

var drawn = new SortedDictionary<string, string>(StringComparer.Ordinal);
foreach (var (path, body) in icons)
{
    var svg = new StringBuilder();
    Draw(body, [], svg, "  ");
    drawn[path] = svg.ToString();
    // Icon paths are relative to the parent folder and can contain folders of their own.
    var file = Path.Combine(here, "..", path + ".svg");
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    // Guild banners and expedition maps are also shown large, so they are rasterised at a higher resolution.
    var density = path.StartsWith("guild_avatar") ? " data-density=\"4\"" : path.StartsWith("event_expedition/map_") ? " data-density=\"2.5\"" : "";
    File.WriteAllText(file, $"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"96\" height=\"96\"{density}>\n{svg}</svg>\n");
}
Console.WriteLine($"{drawn.Count} icons");
if (args.Length > 0) File.WriteAllText(args[0], Sheet(drawn.Where(icon => args.Length < 2 || icon.Key.StartsWith(args[1])).ToList()));

void Read(string file)
{
    // The lists that drawing lines are added to, one per variant of the latest shape or icon. It
    // is null before the first of these, so a drawing line can't come earlier.
    List<List<string>>? bodies = null;
    foreach (var line in File.ReadLines(file).Select(line => line.Trim()))
    {
        // A comment needs a space after the #, because a line can also start with a paint such as
        // #FFFFFF.
        if (line is "" or ['#', ' ', ..]) continue;
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        switch (words[0])
        {
            case "colour":
                colours[words[1]] = words[2..];
                break;
            case "shape":
                // The same new list goes into shapes and into bodies, so lines added below reach
                // the shape.
                bodies = [.. Variants(words[1]).Select(name => shapes[name] = [])];
                break;
            case "icon":
                bodies = [.. Variants(words[1]).Select(path => icons[path] = [])];
                break;
            default:
                // A variant can leave a line out: {,gold1 o 8 8 4} is empty for the first icon and
                // draws a circle in the second.
                for (var i = 0; i < bodies!.Count; i++)
                    if (Variant(line, i) is { Length: > 0 } variant) bodies[i].Add(variant);
                break;
        }
    }
}

// "icon crystal_{1,2}" defines two icons. In their lines, {red,blue} stands for red in the first icon and blue in the second.
static IEnumerable<string> Variants(string path) =>
    Regex.Match(path, @"\{(.*?)\}") is { Success: true } match
        ? Enumerable.Range(0, match.Groups[1].Value.Split(',').Length).Select(i => Variant(path, i))
        : [path];

// A line without braces stays as it is and so goes to each variant. A group in braces needs at
// least as many choices as there are variants, or the index fails.
static string Variant(string line, int i) => Regex.Replace(line, @"\{(.*?)\}", match => match.Groups[1].Value.Split(',')[i]);

// Draw and Use call each other for shapes within shapes, so a shape must not contain itself. The
// slots map the names a shape uses for its colours to real colour names, and are empty for an
// icon.
void Draw(List<string> body, Dictionary<string, string> slots, StringBuilder svg, string indent)
{
    foreach (var line in body)
    {
        var (word, rest) = line.IndexOf(' ') is > 0 and var end ? (line[..end], line[(end + 1)..]) : (line, "");
        switch (word)
        {
            case "(":
                svg.Append($"{indent}<g transform=\"{rest}\">\n");
                indent += "  ";
                break;
            case ")":
                indent = indent[2..];
                svg.Append($"{indent}</g>\n");
                break;
            case ['+', .. var shape]:
                Use(shape, rest, slots, svg, indent);
                break;
            default:
                svg.Append($"{indent}{Element(rest, Paint(word, slots))}\n");
                break;
        }
    }
}

// Inserts a shape, with colours for its slots and an optional transform: +gem a=violet : translate(8 8)
void Use(string shape, string rest, Dictionary<string, string> slots, StringBuilder svg, string indent)
{
    var parts = rest.Split(':', 2, StringSplitOptions.TrimEntries);
    // A value that is a slot of the surrounding shape is resolved first. If that shape was used
    // with a=violet, then b=a inside it passes on violet. Other values are taken as colour names.
    var slotColours = parts[0].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(pair => pair.Split('='))
        .ToDictionary(pair => pair[0], pair => slots.GetValueOrDefault(pair[1], pair[1]));
    if (parts.Length > 1) svg.Append($"{indent}<g transform=\"{parts[1]}\">\n");
    Draw(shapes[shape], slotColours, svg, parts.Length > 1 ? indent + "  " : indent);
    if (parts.Length > 1) svg.Append($"{indent}</g>\n");
}

// Returns the attributes for a paint: gold2 fills with the second tone of gold, gold2/5 draws a line 5 units wide, and
// gold2~.5 has an opacity of 0.5. The colour can also be a slot of the shape.
string Paint(string paint, Dictionary<string, string> slots)
{
    var match = Regex.Match(paint, @"^(#\w+|[a-z]+)(\d?)(?:/([\d.]+))?(?:~([\d.]+))?$");
    if (!match.Success) throw new InvalidDataException($"no paint: {paint}");
    var name = match.Groups[1].Value;
    // A hex colour is used directly. Otherwise the name needs a tone from 1 upwards, and a slot
    // has to stand for a named colour, as its value is looked up in colours.
    var colour = name[0] == '#' ? name : colours[slots.GetValueOrDefault(name, name)][int.Parse(match.Groups[2].Value) - 1];
    var width = match.Groups[3].Value;
    var opacity = match.Groups[4].Value is { Length: > 0 } value ? $" opacity=\"{value}\"" : "";
    return width == ""
        ? $"fill=\"{colour}\"{opacity}"
        : $"fill=\"none\" stroke=\"{colour}\" stroke-width=\"{width}\" stroke-linecap=\"round\" stroke-linejoin=\"round\"{opacity}";
}

static string Element(string geometry, string paint)
{
    // Geometry is either SVG path data or starts with o for a circle or ellipse. With a closing
    // lower-case z, the even-odd rule applies, so an inner outline cuts a hole.
    if (geometry[0] != 'o') return $"<path {paint} d=\"{geometry}\"{(geometry.EndsWith('z') ? " fill-rule=\"evenodd\"" : "")}/>";
    var numbers = geometry[2..].Split(' ');
    // "o 48 48 20" is a circle with radius 20, and a fourth number makes it an ellipse.
    return numbers.Length == 3
        ? $"<circle {paint} cx=\"{numbers[0]}\" cy=\"{numbers[1]}\" r=\"{numbers[2]}\"/>"
        : $"<ellipse {paint} cx=\"{numbers[0]}\" cy=\"{numbers[1]}\" rx=\"{numbers[2]}\" ry=\"{numbers[3]}\"/>";
}

static string Sheet(List<KeyValuePair<string, string>> icons)
{
    const int columns = 10, width = 196, height = 170;
    // Rounds up, so 23 icons get (23 + 9) / 10 = 3 rows.
    var rows = (icons.Count + columns - 1) / columns;
    var sheet = new StringBuilder($"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{columns * width}\" height=\"{rows * height}\" font-family=\"DejaVu Sans\" font-size=\"13\" fill=\"#A9B0C3\"><rect width=\"100%\" height=\"100%\" fill=\"#151926\"/>\n");
    for (var i = 0; i < icons.Count; i++)
    {
        // Icon 13 is in column 3 of row 1, at x = 588 and y = 170.
        var (x, y) = (i % columns * width, i / columns * height);
        sheet.Append(CultureInfo.InvariantCulture, $"<svg x=\"{x + 4}\" y=\"{y + 8}\" width=\"128\" height=\"128\" viewBox=\"0 0 96 96\">{icons[i].Value}</svg>\n");
        sheet.Append(CultureInfo.InvariantCulture, $"<svg x=\"{x + 138}\" y=\"{y + 80}\" width=\"48\" height=\"48\" viewBox=\"0 0 96 96\">{icons[i].Value}</svg>\n");
        sheet.Append($"<text x=\"{x + 8}\" y=\"{y + 156}\">{icons[i].Key}</text>\n");
    }
    return sheet.Append("</svg>\n").ToString();
}

static string Folder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
