using System.Diagnostics;
using Orvane.Bench;

if (args is ["war", ..])
{
    string data = Directory.CreateTempSubdirectory("orvane").FullName;
    Orvane.Rules.PathGameData.dataRoot = data;
    new WarFrames(turns: args is [_, var turns] ? int.Parse(turns) : 2).run();
    Directory.Delete(data, recursive: true);
    return 0;
}

// Measures the frames of a large map that is moved and zoomed, but without the graphics driver: the
// painter keeps the triangles and draws nothing.
const int frames = 600,
    passes = 5;

var stage = new StageRoot(new PictureStore(Orvane.Rules.PathGameData.assetsRoot), GameTheme.theme);
var screen = stage.screens.push(new GreatMap());
var painter = new FramePainter((Fonts)stage.fonts);
var pictures = (PictureStore)stage.pictures;

for (int frame = 0; frame < 200; frame++)
    turn(frame);
GC.Collect();

// Plays the same frames several times and counts the fastest, so that other programs on the machine do not matter.
double[] times = [.. Enumerable.Repeat(double.MaxValue, frames)];
long garbage = GC.GetAllocatedBytesForCurrentThread();
for (int pass = 0; pass < passes; pass++)
for (int frame = 0; frame < frames; frame++)
{
    long start = Stopwatch.GetTimestamp();
    turn(frame);
    times[frame] = Math.Min(times[frame], Stopwatch.GetElapsedTime(start).TotalMilliseconds);
}
garbage = (GC.GetAllocatedBytesForCurrentThread() - garbage) / (frames * passes);
Array.Sort(times);
Console.WriteLine(
    $"{GreatMap.regionCount} regions, {GreatMap.counterCount} counters, {GreatMap.nameCount} names, {painter.triangleCount} triangles in {painter.callCount} calls in the last frame"
);
Console.WriteLine(
    $"a frame: {times[frames / 2]:0.0} ms in the middle, {times[frames * 95 / 100]:0.0} ms for 95 of 100, {times[^1]:0.0} ms at worst"
);
Console.WriteLine($"garbage: {garbage} bytes a frame");
return times[frames * 95 / 100] <= 8 ? 0 : 1;

void turn(int frame)
{
    screen.look(frame);
    pictures.update();
    stage.update(1 / 60f);
    painter.begin(1600, 900);
    stage.draw(painter);
    painter.end();
}
