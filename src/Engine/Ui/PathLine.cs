using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A smooth line through some points of its element, which count from its lower left corner: whole, or in dashes with round ends.</summary>
public sealed class PathLine : Graphic
{
    private const int StepsBetween = 16, MostSections = 128;

    /// <summary>Half the width over which an edge fades out.</summary>
    private const float Soft = 0.6f;

    /// <summary>Across its round ends: how far out, and how wide there, in shares of half its width.</summary>
    private static readonly (float Out, float Width)[] RoundEnd = [(1, 0), (0.92f, 0.4f), (0.7f, 0.71f), (0.38f, 0.92f)];

    private readonly List<Vector2> _way = [];

    /// <summary>From the beginning to each point of the way.</summary>
    private readonly List<float> _lengths = [];

    public IReadOnlyList<Vector2> Points
    {
        get;
        set
        {
            field = value;
            Walk();
        }
    } = [];

    public float Width { get; set; } = 4;

    /// <summary>How long a dash is, without its round ends. With a gap of 0 the line is whole.</summary>
    public float Dash { get; set; }

    public float Gap { get; set; }

    /// <summary>Where it begins to be seen, as <see cref="At"/> counts.</summary>
    public float From { get; set; }

    /// <summary>The same for its end.</summary>
    public float To { get; set; } = float.MaxValue;

    /// <summary>A place on it: 0 is the first point, 1.5 lies between the second and the third.</summary>
    public Vector2 At(float point)
    {
        if (_way.Count == 0) return Vector2.Zero;
        var step = Math.Clamp(point * StepsBetween, 0, _way.Count - 1);
        return (int)step == _way.Count - 1 ? _way[^1] : Vector2.Lerp(_way[(int)step], _way[(int)step + 1], step - (int)step);
    }

    protected override void Paint(Batch batch)
    {
        var (from, to) = (LengthAt(From), LengthAt(To));
        if (to <= from) return;
        if (Gap <= 0) Stroke(batch, from, to);
        else for (var at = from; at < to; at += Dash + Gap) Stroke(batch, at, Math.Min(at + Dash, to));
    }

    private void Walk()
    {
        _way.Clear();
        _lengths.Clear();
        for (var i = 0; i < Points.Count - 1; i++)
            for (var step = 0; step < StepsBetween; step++) Add(Curve(i, step / (float)StepsBetween));
        if (Points.Count > 0) Add(Points[^1]);

        void Add(Vector2 place)
        {
            _lengths.Add(_way.Count == 0 ? 0 : _lengths[^1] + Vector2.Distance(_way[^1], place));
            _way.Add(place);
        }
    }

    /// <summary>It passes through all points, and bends evenly in each.</summary>
    private Vector2 Curve(int index, float t)
    {
        var (a, b, c, d) = (Points[Math.Max(0, index - 1)], Points[index], Points[index + 1], Points[Math.Min(Points.Count - 1, index + 2)]);
        return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
    }

    private float LengthAt(float point)
    {
        if (_way.Count == 0) return 0;
        var step = Math.Clamp(point * StepsBetween, 0, _way.Count - 1);
        return (int)step == _way.Count - 1 ? _lengths[^1] : float.Lerp(_lengths[(int)step], _lengths[(int)step + 1], step - (int)step);
    }

    private void Stroke(Batch batch, float from, float to)
    {
        var half = Width / 2;
        var between = Math.Clamp((int)((to - from) / 10), 1, MostSections - 2 * RoundEnd.Length - 1);
        Span<Vertex> corners = stackalloc Vertex[(between + 1 + 2 * RoundEnd.Length) * 4];
        var (filled, walked, color) = (0, 0, Batch.Pack(Tint));
        var texture = batch.Plain(out var white);
        foreach (var (outwards, width) in RoundEnd) Cut(corners, from - outwards * half, width * half);
        for (var i = 0; i <= between; i++) Cut(corners, float.Lerp(from, to, i / (float)between), half);
        for (var i = RoundEnd.Length - 1; i >= 0; i--) Cut(corners, to + RoundEnd[i].Out * half, RoundEnd[i].Width * half);

        Span<ushort> indices = stackalloc ushort[(filled / 4 - 1) * 18];
        var index = 0;
        for (var section = 0; section < filled - 4; section += 4)
            for (var strip = section; strip < section + 3; strip++)
                foreach (var corner in (ReadOnlySpan<int>)[strip, strip + 1, strip + 5, strip, strip + 5, strip + 4]) indices[index++] = (ushort)corner;
        batch.Triangles(texture, corners[..filled], indices);

        // Beyond its ends the line goes straight on.
        void Cut(Span<Vertex> section, float length, float across)
        {
            while (walked < _way.Count - 2 && _lengths[walked + 1] < length) walked++;
            var along = _way[walked + 1] - _way[walked];
            if (along != Vector2.Zero) along = Vector2.Normalize(along);
            var (middle, aside) = (_way[walked] + along * (length - _lengths[walked]) + Rect.Area.Min, new Vector2(-along.Y, along.X));
            foreach (var (offset, isSeen) in (ReadOnlySpan<(float, bool)>)[(across + Soft, false), (across, true), (-across, true), (-across - Soft, false)])
                section[filled++] = new Vertex(Vector2.Transform(middle + aside * offset, Rect.ToPlane), white, isSeen ? color : 0, 0);
        }
    }
}
