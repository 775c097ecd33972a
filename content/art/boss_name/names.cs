#!/usr/bin/env dotnet
// Draws the name banners of the bosses, which cross the screen before a fight: dotnet names.cs. A letter is defined by
// its width and the SVG path of its strokes, 100 units high.
using System.Globalization;
using System.Runtime.CompilerServices;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
// Letters are 100 units high, so with this Top they reach from 46 to 146, inside the dark band
// from 12 to 208.
const int Height = 240, Top = 46, LetterSpacing = 30, SideMargin = 150;

// A name can only use letters that are listed here. Another one, such as C, ends the program with
// a KeyNotFoundException in the loop below.
var letters = new Dictionary<char, (int Width, string Strokes)>
{
    ['A'] = (66, "M0 100L26 0H40L66 100M10 68H56"), ['B'] = (54, "M4 0V100H40L54 84V66L40 50L50 36V14L38 0H0M4 50H40"),
    ['D'] = (58, "M4 0V100H38L58 78V22L38 0H0"), ['E'] = (48, "M48 0H4V100H48M4 50H38"), ['G'] = (56, "M54 12L42 0H16L0 18V82L16 100H40L56 84V54H32"),
    ['H'] = (56, "M4 0V100M52 0V100M4 50H52"), ['I'] = (8, "M4 0V100"), ['K'] = (56, "M4 0V100M56 0L10 50L56 100"), ['L'] = (46, "M4 0V100H46"),
    ['M'] = (74, "M4 100V0L37 58L70 0V100"), ['N'] = (58, "M4 100V0L54 100V0"), ['O'] = (60, "M16 0H44L60 18V82L44 100H16L0 82V18Z"),
    ['R'] = (56, "M4 100V0H40L54 16V38L40 54H4M32 54L56 100"), ['S'] = (52, "M50 12L40 0H14L2 14V36L14 49H38L50 62V86L38 100H12L0 88"),
    ['T'] = (58, "M0 0H58M29 0V100"), ['U'] = (56, "M2 0V84L16 100H40L54 84V0"), ['V'] = (62, "M0 0L24 100H38L62 0"), ['Y'] = (58, "M0 0L29 50L58 0M29 50V100"),
    ['Z'] = (54, "M2 0H52L2 100H54"),
};
// Enemy id and name of each boss, and the colour of its world.
(int Id, string Name, string Colour)[] bosses =
[
    (1, "VORAZUL", "#B6E24A"), (10, "LAMIA", "#B6E24A"), (16, "MORVANE", "#FF7A3D"), (22, "OREMUS", "#7FE3FF"), (27, "MURRAIN", "#B6E24A"), (32, "KHAZRUN", "#FF7A2E"),
    (35, "BRANDIR", "#C3CBE0"), (36, "NUMEA", "#A287FA"), (37, "THANATOS", "#4FE3B1"), (39, "THANATOS", "#FF4D4D"), (42, "OSTRANE", "#7FE3FF"),
];
// The id becomes the file name, so it has to be unique, while a name can occur twice, as THANATOS
// does in two colours.
foreach (var (id, name, colour) in bosses)
{
    // x is the left edge of the next letter.
    var (x, strokes) = (SideMargin, "");
    foreach (var letter in name)
    {
        strokes += $"<path d=\"{letters[letter].Strokes}\" transform=\"translate({x} {Top})\" />";
        x += letters[letter].Width + LetterSpacing;
    }
    // The loop also adds a gap after the last letter, which is taken off again before the right
    // margin is added. For LAMIA, the letters are 260 wide and x ends at 150 + 260 + 5 * 30 = 560,
    // so the width is 560 - 30 + 150 = 680 and the middle 340.
    var (width, middle) = (x - LetterSpacing + SideMargin, (x - LetterSpacing + SideMargin) / 2);
    File.WriteAllText(Path.Combine(Folder(), $"{id}.svg"), $"""
        <svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{Height}">
          <defs>
            <linearGradient id="light" x1="0" y1="0" x2="0" y2="100" gradientUnits="userSpaceOnUse"><stop offset="0" stop-color="#FFFFFF" /><stop offset=".48" stop-color="#FFF0D0" /><stop offset=".52" stop-color="{colour}" /><stop offset="1" stop-color="{colour}" stop-opacity=".8" /></linearGradient>
            <linearGradient id="band" x2="1"><stop offset="0" stop-color="#06070D" stop-opacity="0" /><stop offset=".2" stop-color="#06070D" stop-opacity=".82" /><stop offset=".8" stop-color="#06070D" stop-opacity=".82" /><stop offset="1" stop-color="#06070D" stop-opacity="0" /></linearGradient>
            <linearGradient id="line" x2="1"><stop offset="0" stop-color="{colour}" stop-opacity="0" /><stop offset=".5" stop-color="{colour}" /><stop offset="1" stop-color="{colour}" stop-opacity="0" /></linearGradient>
            <filter id="glow" x="-20%" y="-60%" width="140%" height="220%"><feGaussianBlur stdDeviation="12" /></filter>
          </defs>
          <rect fill="url(#band)" y="12" width="{width}" height="196" />
          <path fill="url(#line)" d="M0 11H{width}V14H0ZM0 206H{width}V209H0Z" />
          <g fill="none" stroke="{colour}" stroke-width="20" opacity=".55" filter="url(#glow)">{strokes}</g>
          <g fill="none" stroke="#06070D" stroke-width="24" stroke-miterlimit="3">{strokes}</g>
          <g fill="none" stroke="url(#light)" stroke-width="13" stroke-miterlimit="3">{strokes}</g>
          <path fill="{colour}" d="M{middle} 192L{middle + 22} 208L{middle} 224L{middle - 22} 208Z" />
          <path fill="#06070D" d="M{middle} 200L{middle + 11} 208L{middle} 216L{middle - 11} 208Z" />
        </svg>

        """);
}

// The compiler fills in the path of this source file, so the banners land beside it whatever the
// working directory is.
static string Folder([CallerFilePath] string here = "") => Path.GetDirectoryName(here)!;
