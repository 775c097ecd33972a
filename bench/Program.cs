using System.Globalization;
using Eightfold;
using Eightfold.Bench;

if (args is [EmptyWindow.Command])
{
    EmptyWindow.Open();
    return 0;
}

if (args is [Campaign.Command, .. var stages]) return Campaign.Play(stages) ? 0 : 1;

// Each benchmark has a file of its own, and has to be listed here.
Measure[] measures = [new Sprites(), new Fight(), new Brawl(), new Pooling(), SteadyFrame.OfBattle(), SteadyFrame.OfMenu(), new Start(), .. Journey.All];

var missed = false;
foreach (var measure in measures)
{
    if (args.Length > 0 && !args.Any(word => measure.Name.Contains(word, StringComparison.OrdinalIgnoreCase))) continue;
    var ratio = measure.Run();
    missed |= ratio > measure.Aim;
    Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{measure.Name}: {ratio:0.00} ({measure.Aim})"));
}
return missed ? 1 : 0;
