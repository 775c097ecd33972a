#!/usr/bin/env dotnet
// Draws the parts of each chest in the colours of its rarity: the box, the closed lid and the open lid. dotnet chests.cs
using System.Runtime.CompilerServices;

// Colours by rarity: wood from light to dark, metal from light to dark, and the nails.
string[] grades =
[
    "#C98A5E #A65C3E #5A2C22 #E6EBF5 #8D99BC #4A5575 #F2F4FA", "#4FE3B1 #1C9A7C #0C5349 #F2F4FA #A9B4D0 #5A6788 #F2F4FA", "#8FDCFF #2F8FD6 #1B4C8E #F2F4FA #A9B4D0 #5A6788 #F2F4FA",
    "#B7A2FF #7049D8 #35207E #FFE9A6 #FFC24F #B8621C #FFF0BE", "#FF8A8A #D8394F #6A142C #FFE9A6 #FFC24F #B8621C #FFF0BE", "#5E6B98 #2E3654 #12162A #FFF3C4 #FFB04A #D04A1C #FFF0BE",
];

// The words in braces are placeholders that Write replaces. This isn't an interpolated string, so
// a placeholder that Write doesn't know would end up in the SVG as it is. Later elements cover
// earlier ones: the rim from 552 to 576 hides the upper ends of the metal bands, which start at
// 560. Each nail is a dark circle with a smaller one on top, moved 1 to the left and 1.5 up, which
// leaves a shadow at the lower right. The lock's star has fixed colours and looks the same in each
// grade.
const string Box = """
    <path fill="{edge}" d="M764 726L734 560L1186 560L1156 726Z"/>
    <path fill="url(#wood)" d="M738 566L1182 566L1160 718L760 718Z"/>
    <path fill="none" stroke="{line}" stroke-width="4" stroke-linecap="round" stroke-linejoin="round" d="M744 606H1176M750 646H1170M756 684H1164" opacity="0.8"/>
    <path fill="none" stroke="{shine}" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round" d="M745 609H1175M751 649H1169M757 687H1163" opacity="0.35"/>
    <path fill="url(#metal)" d="M734 560L780 560L792 722L758 722Z"/>
    <path fill="{shade}" d="M780 560L786 560L798 722L792 722Z" opacity="0.8"/>
    <path fill="url(#metal)" d="M848 560L882 560L888 722L856 722Z"/>
    <path fill="{shade}" d="M882 560L886 560L892 722L888 722Z" opacity="0.8"/>
    <circle cx="759" cy="592" r="6" fill="{shade}"/>
    <circle cx="758" cy="590.5" r="4.5" fill="{nail}"/>
    <circle cx="765" cy="640" r="6" fill="{shade}"/>
    <circle cx="764" cy="638.5" r="4.5" fill="{nail}"/>
    <circle cx="772" cy="688" r="6" fill="{shade}"/>
    <circle cx="771" cy="686.5" r="4.5" fill="{nail}"/>
    <path fill="url(#metal)" d="M1186 560L1140 560L1128 722L1162 722Z"/>
    <path fill="{shade}" d="M1140 560L1134 560L1122 722L1128 722Z" opacity="0.8"/>
    <path fill="url(#metal)" d="M1072 560L1038 560L1032 722L1064 722Z"/>
    <path fill="{shade}" d="M1038 560L1034 560L1028 722L1032 722Z" opacity="0.8"/>
    <circle cx="1161" cy="592" r="6" fill="{shade}"/>
    <circle cx="1160" cy="590.5" r="4.5" fill="{nail}"/>
    <circle cx="1155" cy="640" r="6" fill="{shade}"/>
    <circle cx="1154" cy="638.5" r="4.5" fill="{nail}"/>
    <circle cx="1148" cy="688" r="6" fill="{shade}"/>
    <circle cx="1147" cy="686.5" r="4.5" fill="{nail}"/>
    <path fill="url(#metal)" d="M728 552L1192 552L1188 576L732 576Z"/>
    <path fill="#FFFBEA" d="M728 552L1192 552L1191 558L729 558Z"/>
    <path fill="url(#metal)" d="M754 708L1166 708L1162 728L758 728Z"/>
    <path fill="{shade}" d="M910 566L1010 566C1010.0 585.0 1018.5 605.0 1010 622C999.9 642.3 977.0 651.0 960 666C943.0 651.0 920.1 642.3 910 622C901.5 605.0 910.0 585.0 910 566Z"/>
    <path fill="url(#metal)" d="M914 562L1006 562C1006.0 580.4 1014.0 599.5 1006 616C996.9 634.9 975.6 643.1 960 657C944.4 643.1 923.1 634.9 914 616C906.0 599.5 914.0 580.4 914 562Z"/>
    <path fill="#7A3410" d="M960 604L960.0 572.0L955.4 592.9ZM960 604L977.0 587.0L964.6 592.9ZM960 604L992.0 604.0L971.1 599.4ZM960 604L960.0 636.0L955.4 615.1ZM960 604L943.0 621.0L948.9 608.6ZM960 604L928.0 604.0L948.9 599.4Z"/>
    <path fill="#5A2208" d="M960 604L977.0 621.0L971.1 608.6ZM960 604L977.0 621.0L964.6 615.1ZM960 604L943.0 587.0L948.9 599.4ZM960 604L943.0 587.0L955.4 592.9Z"/>
    <path fill="#3E1606" d="M960 604L960.0 572.0L964.6 592.9ZM960 604L977.0 587.0L971.1 599.4ZM960 604L992.0 604.0L971.1 608.6ZM960 604L960.0 636.0L964.6 615.1ZM960 604L943.0 621.0L955.4 615.1ZM960 604L928.0 604.0L948.9 608.6Z"/>
    <path fill="#FFFBEA" d="M960 602.5L960.0 576.5L956.6 594.2ZM960 602.5L973.8 588.7L963.4 594.2ZM960 602.5L986.0 602.5L968.3 599.1ZM960 602.5L960.0 628.5L956.6 610.8ZM960 602.5L946.2 616.3L951.7 605.9ZM960 602.5L934.0 602.5L951.7 599.1Z"/>
    <path fill="#FFE29A" d="M960 602.5L973.8 616.3L968.3 605.9ZM960 602.5L973.8 616.3L963.4 610.8ZM960 602.5L946.2 588.7L951.7 599.1ZM960 602.5L946.2 588.7L956.6 594.2Z"/>
    <path fill="#FFC24F" d="M960 602.5L960.0 576.5L963.4 594.2ZM960 602.5L973.8 588.7L968.3 599.1ZM960 602.5L986.0 602.5L968.3 605.9ZM960 602.5L960.0 628.5L963.4 610.8ZM960 602.5L946.2 616.3L956.6 610.8ZM960 602.5L934.0 602.5L951.7 605.9Z"/>
    """;

// Drawn in the same coordinates as the box, with the same centre at x = 960. The lid reaches down
// to 556 and the rim of the box starts at 552, so the two overlap by 4 units and no gap shows
// between them when the chest is closed.
const string Lid = """
    <path fill="{edge}" d="M722 556C714 448 768 392 862 386H1058C1152 392 1206 448 1198 556Z"/>
    <path fill="url(#wood)" d="M730 550C724 456 776 400 864 394H1056C1144 400 1196 456 1190 550Z"/>
    <path fill="none" stroke="{line}" stroke-width="4" stroke-linecap="round" d="M752 452H1168M736 502H1184" opacity=".7"/>
    <path fill="none" stroke="{shine}" stroke-width="1.8" d="M754 455H1166M738 505H1182" opacity=".4"/>
    <path fill="url(#metal)" d="M730 550C725 470 762 414 820 398L846 395C796 414 770 470 776 550Z"/>
    <path fill="{shade}" opacity=".8" d="M776 550C770 470 796 414 846 395L854 394.500C804 416 776 470 783 550Z"/>
    <path fill="url(#metal)" d="M846 550C842 480 858 424 890 394H920C894 424 878 480 880 550Z"/>
    <circle cx="752" cy="520" r="6" fill="{shade}"/>
    <circle cx="751" cy="518.5" r="4.500" fill="{nail}"/>
    <circle cx="760" cy="470" r="6" fill="{shade}"/>
    <circle cx="759" cy="468.5" r="4.500" fill="{nail}"/>
    <circle cx="786" cy="428" r="6" fill="{shade}"/>
    <circle cx="785" cy="426.5" r="4.500" fill="{nail}"/>
    <path fill="url(#metal)" d="M1190 550C1195 470 1158 414 1100 398L1074 395C1124 414 1150 470 1144 550Z"/>
    <path fill="{shade}" opacity=".8" d="M1144 550C1150 470 1124 414 1074 395L1066 394.500C1116 416 1144 470 1137 550Z"/>
    <path fill="url(#metal)" d="M1074 550C1078 480 1062 424 1030 394H1000C1026 424 1042 480 1040 550Z"/>
    <circle cx="1168" cy="520" r="6" fill="{shade}"/>
    <circle cx="1167" cy="518.5" r="4.500" fill="{nail}"/>
    <circle cx="1160" cy="470" r="6" fill="{shade}"/>
    <circle cx="1159" cy="468.5" r="4.500" fill="{nail}"/>
    <circle cx="1134" cy="428" r="6" fill="{shade}"/>
    <circle cx="1133" cy="426.5" r="4.500" fill="{nail}"/>
    <path fill="#fff" opacity=".22" d="M864 394H1056C1090 396 1118 404 1140 418C1060 404 900 404 800 424C818 406 840 396 864 394Z"/>
    <path fill="url(#metal)" d="M722 530H1198V554H722Z"/>
    <path fill="#FFFBEA" d="M722 530H1198V536H722Z"/>
    <path fill="{shade}" d="M722 550H1198V555H722Z"/>
    """;

// Open lid, seen from inside.
const string Open = """
    <path fill="{edge}" d="M746 560C736 452 790 408 850 404H1070C1130 408 1184 452 1174 560Z"/>
    <path fill="url(#metal)" d="M746 560C736 452 790 408 850 404H1070C1130 408 1184 452 1174 560H1150C1156 470 1116 430 1064 426H856C804 430 764 470 770 560Z"/>
    <path fill="{line}" d="M770 560C764 470 804 430 856 426H1064C1116 430 1156 470 1150 560Z"/>
    <path fill="none" stroke="{shine}" stroke-width="3" stroke-linecap="round" d="M782 484H1138M772 522H1148M810 450H1110" opacity=".35"/>
    <path fill="{shade}" d="M838 428L868 426L874 560L838 560ZM1082 428L1052 426L1046 560L1082 560Z"/>
    """;

// Grades count from 1 in the file names but from 0 in the array, so the first row becomes open_1,
// box_1 and lid_1. The six rows give 18 files, and a further row would add three more without
// other changes.
for (var grade = 1; grade <= grades.Length; grade++)
{
    // The second argument is the part of the shared coordinates that the picture shows: left, top,
    // width and height. It leaves 6 units around the outline from 746 to 1174 and from 404 to 560.
    // Anything drawn beyond it would be cut off, so it has to grow with the drawing.
    Write($"open_{grade}", "740 398 440 168", Open, grades[grade - 1].Split(' '));
    // Whoever puts the pictures together needs the differences between these corners. Relative to
    // the box at 720, 546, the closed lid at 714, 380 belongs 6 units further left and 166 higher,
    // and the open lid at 740, 398 belongs 20 further right and 148 higher. Changing a view moves
    // its picture against the others.
    Write($"box_{grade}", "720 546 480 190", Box, grades[grade - 1].Split(' '));
    Write($"lid_{grade}", "714 380 492 182", Lid, grades[grade - 1].Split(' '));
}

// The colours have to be the seven of a row in grades, in that order, as they are used by index. A
// shorter row fails with an IndexOutOfRangeException.
static void Write(string name, string view, string drawing, string[] colours, [CallerFilePath] string here = "")
{
    // Width and height of the picture are those of the view, so one unit of the drawing is one
    // pixel at normal size.
    var size = view.Split(' ');
    // Both gradients are always defined, under the ids that the drawings refer to as url(#wood)
    // and url(#metal). The placeholders reuse colours of the gradients: lines in the wood take its
    // darkest tone, their shine its lightest, and shades the darkest metal. In grade 1, these are
    // #5A2C22, #C98A5E and #4A5575. Only the outer edge has the same colour in each grade.
    var text = $"""
        <svg xmlns="http://www.w3.org/2000/svg" width="{size[2]}" height="{size[3]}" viewBox="{view}">
        <defs>
        {Gradient("wood", colours[0], colours[1], colours[2])}
        {Gradient("metal", colours[3], colours[4], colours[5])}
        </defs>
        {drawing.Replace("{edge}", "#0F0C1C").Replace("{line}", colours[2]).Replace("{shine}", colours[0]).Replace("{shade}", colours[5]).Replace("{nail}", colours[6])}
        </svg>

        """;
    // The default value of here is the path of this source file, filled in by the compiler, so the
    // pictures land beside it and replace those of an earlier run.
    File.WriteAllText(Path.Combine(Path.GetDirectoryName(here)!, name + ".svg"), text);
}

// The gradient runs from top to bottom and, without gradientUnits, is measured on the box around
// each shape. Thus even a narrow part shows the whole range from light to dark: on the rim of the
// box, 24 units high, the middle tone lies 9.6 units below its upper edge.
static string Gradient(string id, string light, string middle, string dark) =>
    $"<linearGradient id=\"{id}\" x1=\"0\" y1=\"0\" x2=\"0\" y2=\"1\"><stop offset=\"0\" stop-color=\"{light}\"/><stop offset=\".4\" stop-color=\"{middle}\"/><stop offset=\"1\" stop-color=\"{dark}\"/></linearGradient>";
