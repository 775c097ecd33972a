#!/usr/bin/env dotnet
#:property PublishAot=false
// Creates the portraits of heroes, costumes and enemies from the drawings of their rigs: dotnet portraits.cs
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using System.Xml.Linq;

// Builds SVG portraits by cutting parts out of the rig drawings and placing them in a new SVG
// root. The loops pick the rigs and views. Parts or CostumeParts select elements by id,
// ClipToFrame places them in the 128-pixel square, and Write adds the root element and saves.
// Paths are relative to the content folder, so the current directory must be set before anything
// is loaded or written.
XNamespace ns = "http://www.w3.org/2000/svg";
var content = Path.GetFullPath(Path.Combine(Folder(), "..", ".."));
Directory.SetCurrentDirectory(content);
const string Frame = """<defs><clipPath id="frame"><rect width="128" height="128" rx="16"/></clipPath></defs>""";

// X and Y are the centre of the portrait in the rig, Zoom is its scale.
(string Rig, string Glow, double X, double Y, double Zoom)[] heroes =
[
    ("vuru", "#FF4D4D", 40, -512, .744),
    ("rezidu", "#FFB03A", -4, -535, .711),
    ("videvu", "#49E0FF", 62, -462, .8),
    ("ruziro", "#3DFFA2", 0, -528, .727),
    ("zezozir", "#FF5FD2", -2, -538, .688),
    ("raredu", "#9CC4FF", 2, -525, .8),
    ("rudevav", "#A35BFF", 62, -478, .762),
    ("derazududed", "#FFF0B8", 12, -522, .696),
];
foreach (var (rig, glow, x, y, zoom) in heroes)
{
    // Kept as a list because three files use it; a lazy sequence would load and filter the rig
    // again for each.
    var bust = ClipToFrame(Parts(rig, "^(foot|shin|thigh|skirt|hips|hand|lowerArm|weapon|scarf[34])"), x, y, zoom).ToList();
    Write($"art/heroes/{rig}/square.svg", 128, 128, [Frame, Background(glow, "#3A2A4A"), .. bust]);
    Write($"art/costume/{rig}.svg", 128, 128, [Frame, Background(glow, "#3A2A4A"), .. bust]);
    // The icon has no background, so it stays transparent around the bust.
    Write($"art/heroes/{rig}/icon.svg", 128, 128, [Frame, .. bust]);
    Write($"art/heroes/{rig}/background.svg", 128, 128, [Background(glow, "#3A2A4A")]);
    // The pattern ^$ drops only elements without an id; the rest of the figure is kept, with the
    // rig's origin at (260, 720).
    Write($"art/heroes/{rig}/banner.svg", 520, 780, [BannerGlow(glow), "<g transform=\"translate(260 720)\">", .. Parts(rig, "^$"), "</g>"]);
}

// Costumes are shown from slightly further away: for vuru, the centre moves from -512 to -536 and
// the scale from .744 to .595.
foreach (var (rig, _, x, y, zoom) in heroes)
    foreach (var costume in Directory.GetFiles("skins/costumes", $"{rig}_*.svg"))
        Write($"art/costume/{Path.GetFileName(costume)}", 128, 128,
            [Frame, Background((string)XDocument.Load(costume).Root!.Attribute("data-glow")!, "#3A2A4A"), .. ClipToFrame(CostumeParts(rig, costume), x, y - 24, zoom * .8)]);

(int Avatar, string Rig, double X, double Y, double Zoom)[] enemies =
[
    (8, "flyer", 72, -400, .56),
    (9, "sword", 58, -476, .66),
    (10, "lamia", 20, -625, .62),
    (11, "witch", 84, -366, .6),
    (12, "centaur", 176, -640, .46),
];
foreach (var (avatar, rig, x, y, zoom) in enemies)
    Write($"art/main_menu/{avatar}.svg", 128, 128, [Frame, Background("#B6E24A", "#21403C"), .. ClipToFrame(Parts(rig, "^(foot|shin|thigh|skirt|tail)"), x, y, zoom)]);

// Background of a portrait: a glow in the unit's colour on a dark colour.
static string Background(string glow, string dusk) =>
    $"""
    <defs><radialGradient id="back" cx=".62" cy=".4" r=".8"><stop offset="0" stop-color="{glow}" stop-opacity=".55"/><stop offset=".5" stop-color="{glow}" stop-opacity=".18"/><stop offset="1" stop-color="{glow}" stop-opacity="0"/></radialGradient></defs>
    <rect width="128" height="128" rx="16" fill="{dusk}"/><rect width="128" height="128" rx="16" fill="url(#back)"/>
    """;

// Glow behind the whole figure on a banner.
static string BannerGlow(string glow) =>
    $"""
    <defs><radialGradient id="light"><stop offset="0" stop-color="{glow}" stop-opacity=".6"/><stop offset=".55" stop-color="{glow}" stop-opacity=".22"/><stop offset="1" stop-color="{glow}" stop-opacity="0"/></radialGradient></defs>
    <ellipse cx="260" cy="400" rx="260" ry="380" fill="url(#light)"/>
    """;

// Transforms apply from right to left: (x, y) moves to the origin, is scaled, then lands on the
// centre (64, 64). The clip is on the outer group, so the zoom doesn't scale it. It needs Frame in
// the same drawing. The invariant culture keeps a decimal point in the numbers.
static IEnumerable<string> ClipToFrame(IEnumerable<string> parts, double x, double y, double zoom) =>
[
    string.Create(CultureInfo.InvariantCulture, $"<g clip-path=\"url(#frame)\"><g transform=\"translate(64 64) scale({zoom}) translate({-x} {-y})\">"),
    .. parts,
    "</g></g>",
];

// The patterns have no end anchor, so they exclude every id that starts with one of the words.
// Elements without an id count as "".
IEnumerable<string> Parts(string rig, string excluded) => XDocument.Load($"rigs/{rig}.svg").Root!.Elements()
    .Where(part => !Regex.IsMatch((string?)part.Attribute("id") ?? "", excluded)).Select(WithoutRigAttributes);

// Returns the parts of a costume, each with the transform of the same part in the hero's rig.
IEnumerable<string> CostumeParts(string rig, string costume)
{
    var costumeRoot = XDocument.Load(costume).Root!;
    // Ids must be unique within a costume, or this throws.
    var parts = costumeRoot.Elements().Where(part => part.Attribute("id") is not null).ToDictionary(part => (string)part.Attribute("id")!);
    yield return WithoutRigAttributes(costumeRoot.Element(ns + "defs")!);
    // Going through the rig keeps its drawing order, in which later parts cover earlier ones.
    // Costume parts whose id isn't in the rig are left out.
    foreach (var part in XDocument.Load($"rigs/{rig}.svg").Root!.Elements())
        if (parts.TryGetValue((string?)part.Attribute("id") ?? "", out var clothes) && !Regex.IsMatch((string)part.Attribute("id")!, "^(foot|shin|thigh|hand|weapon)"))
            yield return $"<g transform=\"{(string?)part.Attribute("transform")}\">{WithoutRigAttributes(clothes)}</g>";
}

// An element converted on its own repeats the namespace, which the root from Write already
// declares.
string WithoutRigAttributes(XElement part) => Regex.Replace(part.ToString(SaveOptions.DisableFormatting), " (xmlns|data-[a-z]+|class)=\"[^\"]*\"", "");

static void Write(string file, int width, int height, IEnumerable<string> lines)
{
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    File.WriteAllLines(file, [$"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{width}\" height=\"{height}\">", .. lines, "</svg>"]);
}

static string Folder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
