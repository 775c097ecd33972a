using System.Diagnostics;

namespace Eightfold.Bench;

/// <summary>Base class of the benchmarks.</summary>
internal abstract class Measure(string name, double aim)
{
    public string Name => name;

    /// <summary>Maximum result of <see cref="Run"/>.</summary>
    public double Aim => aim;

    public abstract double Run();

    /// <summary>
    /// Runs two actions alternately, so that other load on the machine affects both, and returns their median durations
    /// in seconds.
    /// </summary>
    protected static (double Measured, double Baseline) Medians(int rounds, Action ours, Action other)
    {
        var (mine, theirs) = (new double[rounds], new double[rounds]);
        ours();
        other();
        for (var i = 0; i < rounds; i++)
        {
            mine[i] = Time(ours);
            theirs[i] = Time(other);
        }
        return (Median(mine), Median(theirs));
    }

    private static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static double Median(double[] values)
    {
        Array.Sort(values);
        return values[values.Length / 2];
    }
}
