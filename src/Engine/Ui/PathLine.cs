using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Smooth curve through some points, given relative to the lower left corner of the element. The line is solid or
/// dashed, with round caps.
/// </summary>
public sealed class PathLine : Graphic
{
    private const int SamplesPerSegment = 16, MaxCrossSections = 128;

    /// <summary>Width of the antialiased edge, which is added to the line on both sides.</summary>
    private const float EdgeWidth = 0.6f;

    /// <summary>Cross-sections of a round cap: distance beyond the end and width there, as fractions of half the line width.</summary>
    private static readonly (float Out, float Width)[] RoundCap = [(1, 0), (0.92f, 0.4f), (0.7f, 0.71f), (0.38f, 0.92f)];

    private readonly List<Vector2> _samples = [];

    /// <summary>Length of the curve from its start to each sample.</summary>
    private readonly List<float> _lengths = [];

    public IReadOnlyList<Vector2> Points
    {
        get;
        set
        {
            field = value;
            UpdateSamples();
        }
    } = [];

    public float Width { get; set; } = 4;

    /// <summary>Length of a dash without its round caps. The line is solid if the gap is 0.</summary>
    public float DashLength { get; set; }

    public float DashGap { get; set; }

    /// <summary>Start of the visible part, as a parameter of <see cref="PointAt"/>.</summary>
    public float VisibleFrom { get; set; }

    /// <summary>End of the visible part.</summary>
    public float VisibleTo { get; set; } = float.MaxValue;

    /// <summary>Point on the curve: 0 is the first point, 1.5 is between the second and the third.</summary>
    public Vector2 PointAt(float position)
    {
        if (_samples.Count == 0) return Vector2.Zero;
        var sampleIndex = Math.Clamp(position * SamplesPerSegment, 0, _samples.Count - 1);
        return (int)sampleIndex == _samples.Count - 1 ? _samples[^1]
            : Vector2.Lerp(_samples[(int)sampleIndex], _samples[(int)sampleIndex + 1], sampleIndex - (int)sampleIndex);
    }

    protected override void Paint(Batch batch)
    {
        var (from, to) = (LengthAt(VisibleFrom), LengthAt(VisibleTo));
        if (to <= from) return;
        if (DashGap <= 0) DrawStroke(batch, from, to);
        else for (var dashStart = from; dashStart < to; dashStart += DashLength + DashGap) DrawStroke(batch, dashStart, Math.Min(dashStart + DashLength, to));
    }

    private void UpdateSamples()
    {
        _samples.Clear();
        _lengths.Clear();
        for (var i = 0; i < Points.Count - 1; i++)
            for (var sampleIndex = 0; sampleIndex < SamplesPerSegment; sampleIndex++) Add(Curve(i, sampleIndex / (float)SamplesPerSegment));
        if (Points.Count > 0) Add(Points[^1]);

        void Add(Vector2 sample)
        {
            _lengths.Add(_samples.Count == 0 ? 0 : _lengths[^1] + Vector2.Distance(_samples[^1], sample));
            _samples.Add(sample);
        }
    }

    /// <summary>Catmull-Rom spline: passes through all points without a kink.</summary>
    private Vector2 Curve(int index, float t)
    {
        var (a, b, c, d) = (Points[Math.Max(0, index - 1)], Points[index], Points[index + 1], Points[Math.Min(Points.Count - 1, index + 2)]);
        return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
    }

    private float LengthAt(float position)
    {
        if (_samples.Count == 0) return 0;
        var sampleIndex = Math.Clamp(position * SamplesPerSegment, 0, _samples.Count - 1);
        return (int)sampleIndex == _samples.Count - 1 ? _lengths[^1]
            : float.Lerp(_lengths[(int)sampleIndex], _lengths[(int)sampleIndex + 1], sampleIndex - (int)sampleIndex);
    }

    private void DrawStroke(Batch batch, float from, float to)
    {
        var halfWidth = Width / 2;
        var innerSections = Math.Clamp((int)((to - from) / 10), 1, MaxCrossSections - 2 * RoundCap.Length - 1);
        Span<Vertex> vertices = stackalloc Vertex[(innerSections + 1 + 2 * RoundCap.Length) * 4];
        var (vertexCount, segment, color) = (0, 0, Batch.Pack(Tint));
        var texture = batch.GetWhiteTexture(out var whiteUv);
        foreach (var (distance, width) in RoundCap) Cut(vertices, from - distance * halfWidth, width * halfWidth);
        for (var i = 0; i <= innerSections; i++) Cut(vertices, float.Lerp(from, to, i / (float)innerSections), halfWidth);
        for (var i = RoundCap.Length - 1; i >= 0; i--) Cut(vertices, to + RoundCap[i].Out * halfWidth, RoundCap[i].Width * halfWidth);

        Span<ushort> indices = stackalloc ushort[(vertexCount / 4 - 1) * 18];
        var index = 0;
        for (var section = 0; section < vertexCount - 4; section += 4)
            for (var strip = section; strip < section + 3; strip++)
                foreach (var vertex in (ReadOnlySpan<int>)[strip, strip + 1, strip + 5, strip, strip + 5, strip + 4]) indices[index++] = (ushort)vertex;
        batch.DrawTriangles(texture, vertices[..vertexCount], indices);

        // Adds a cross-section of the line at a distance from its start. Beyond its ends, the line is extended straight.
        void Cut(Span<Vertex> destination, float length, float sectionHalfWidth)
        {
            while (segment < _samples.Count - 2 && _lengths[segment + 1] < length) segment++;
            var direction = _samples[segment + 1] - _samples[segment];
            if (direction != Vector2.Zero) direction = Vector2.Normalize(direction);
            var (center, normal) = (_samples[segment] + direction * (length - _lengths[segment]) + Rect.Area.Min, new Vector2(-direction.Y, direction.X));
            foreach (var (offset, isVisible) in (ReadOnlySpan<(float, bool)>)
                [(sectionHalfWidth + EdgeWidth, false), (sectionHalfWidth, true), (-sectionHalfWidth, true), (-sectionHalfWidth - EdgeWidth, false)])
                destination[vertexCount++] = new Vertex(Vector2.Transform(center + normal * offset, Rect.ToWorld2D), whiteUv, isVisible ? color : 0, 0);
        }
    }
}
