using System.Globalization;

namespace Eightfold.Server.Tests;

/// <summary>
/// Expected fields of each response, after its result code: numbers of one, two, four and eight bytes (b, s, i, l), a
/// short text (t), a JSON record that is compressed (R) or plain (J), and lists (B, S, L, T). Fields after a question
/// mark are only present in successful responses, fields after an exclamation mark in all.
/// </summary>
internal static class ResponseFormats
{
    private static readonly (string Form, string Requests)[] FormatTable =
    [
        ("", """
            20-22 24 25 30-33 36 41-44 47 55 56 82 88 97 153 155-157 221-223 230 231 244-246 323 325 333 334 411 413 414 416 417 421 422 424 425 461 466 481 522
            565 583 591 611 613 750 802 810 820 1031 1043 1051 1055 1083
            """),
        ("?R", """
            45 48 51 53 54 57 59 122 131 140 159 170 326 332 336 412 430 431 440 460 465 480 519 521 531 532 545 552 555 556 558 566 573 581 582 584 585 594 601
            685 686 688 694 711-714 751 801 803 805 1010 1025 1042 1044-1046 1050 1054 1061 1063 1081 1082 1084 1085
            """),
        ("?R!sb", "52 335 345 355 365 375 385"),
        ("?Rb", "38 80 471 501-506 509 511 512 514 517 518 524-526 530 533 536 561 1032 1035 1036 1065"),
        ("?Ri", "58 66 68 69 71 73 75 81 154 415 523 538 610 612 614 1041 1052 1056"),
        ("?Ritb", """
            61-63 74 77-79 89-92 96 199 330 340 350 360 370 380 470 507 508 510 513 520 527-529 534 544 553 559 562 563 580 590 592 670 680 687 690 710 715 720
            998 1020 1021 1034 1037 1039 1040 1048 1049 1057 1058 1064 1066-1068 1076 1077 1080
            """),
        ("?Rs", "39 535 551 557 572 593 1030 1047 1062"),
        ("RbB", "515 537 1033"),
        ("b?R", "34 120 121"),
        ("l", "202 203 208 220 800 1011 1053"),
        ("s?R", "130 145 158 554 689 1015 1016"),
        ("?J", "410"),
        ("?RS", "420"),
        ("?Rbb", "560 1038"),
        ("?Rbis", "1060"),
        ("?Riii", "151"),
        ("?bt", "10"),
        ("?ib", "49"),
        ("?it", "249"),
        ("?s", "427"),
        ("L", "205 206"),
        ("Lb", "204"),
        ("Rbi", "64"),
        ("Rtb", "60"),
        ("RT", "403"),
        ("Rii", "322 600"),
        ("T", "401 402"),
        ("b?R!tb", "35"),
        ("itb", "65"),
        ("lb", "50 331"),
        ("s", "324 571"),
        ("ss", "321"),
    ];

    private static readonly Dictionary<int, string> FormatByRequest = new(
        from row in FormatTable
        from range in row.Requests.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
        from request in ParseRange(range)
        select KeyValuePair.Create(request, row.Form));

    /// <summary>Returns what is wrong with the format of a response; null if nothing is.</summary>
    public static string? Check(Message response)
    {
        if (!FormatByRequest.TryGetValue(response.OpCode, out var format)) return null;
        var body = new ByteBuf();
        response.ReadBody(body);
        var isPresent = true;
        var code = (LogicCode)body.GetShort();
        foreach (var field in format)
        {
            if (field is '?' or '!') isPresent = field == '!' || code == LogicCode.SUCCESS;
            else if (isPresent && (body.UnreadByteCount == 0 || !ReadField(field, body))) return $"{(OpCode)response.OpCode} has no {field} of {format}";
        }
        return body.UnreadByteCount == 0 ? null : $"{(OpCode)response.OpCode} says more than {format}";
    }

    /// <summary>Reads a field. Returns false if it doesn't contain the expected record.</summary>
    private static bool ReadField(char field, ByteBuf body)
    {
        switch (field)
        {
            case 'b': body.GetByte(); break;
            case 's': body.GetShort(); break;
            case 'i': body.GetInt(); break;
            case 'l': body.GetLong(); break;
            case 't': body.GetString(isShortString: true); break;
            case 'B': body.GetByteList(); break;
            case 'S': body.GetShortList(); break;
            case 'L': body.GetLongList(); break;
            case 'T': for (var remaining = body.GetByte(); remaining > 0; remaining--) body.GetString(isShortString: true); break;
            case 'J': return body.GetString(isShortString: false).StartsWith('{');
            // Compressed texts are Base64 of gzip data, which always starts like this.
            default: return body.GetString(isShortString: false).StartsWith("H4s", StringComparison.Ordinal);
        }
        return true;
    }

    private static IEnumerable<int> ParseRange(string text)
    {
        var ends = Array.ConvertAll(text.Split('-'), number => int.Parse(number, CultureInfo.InvariantCulture));
        return Enumerable.Range(ends[0], ends[^1] - ends[0] + 1);
    }
}
