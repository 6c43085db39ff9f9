using System.Diagnostics;
using Orvane.Bench;

// Frames of a great war, panning and zooming, up to the graphics driver: the painter keeps the triangles and draws nothing.
const int frames = 600;

var stage = new StageRoot(new PictureStore(Orvane.Rules.PathGameData.assetsRoot), GameTheme.theme);
var screen = stage.screens.push(new GreatMap());
var painter = new FramePainter((Fonts)stage.fonts);
var pictures = (PictureStore)stage.pictures;

for (int frame = 0; frame < 200; frame++) turn(frame);
GC.Collect();
double[] times = new double[frames];
long garbage = GC.GetAllocatedBytesForCurrentThread();
int collections = GC.CollectionCount(0);
for (int frame = 0; frame < frames; frame++)
{
    long start = Stopwatch.GetTimestamp();
    turn(frame);
    times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
}
garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;
collections = GC.CollectionCount(0) - collections;
Array.Sort(times);
Console.WriteLine($"{GreatMap.regionCount} regions, {GreatMap.counterCount} counters, {GreatMap.nameCount} names, {painter.triangleCount} triangles in {painter.callCount} calls in the last frame");
Console.WriteLine($"a frame: {times[frames / 2]:0.0} ms in the middle, {times[frames * 95 / 100]:0.0} ms for 95 of 100, {times[^1]:0.0} ms at worst");
Console.WriteLine($"garbage: {garbage / frames} bytes a frame, {collections} collections");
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
