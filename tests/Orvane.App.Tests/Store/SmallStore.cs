using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Orvane.App.Tests;

/// <summary>A server that knows as much of the protocol as the game needs, and can fail in every way that the tests want.</summary>
sealed class SmallStore : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);

    public SmallStore()
    {
        listener.Start();
        _ = serve();
    }

    public string address => $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}";

    /// <summary>The stored files by "bucket/key".</summary>
    public Dictionary<string, byte[]> objects { get; } = [];

    /// <summary>The requests so far, as "GET bucket/key".</summary>
    public List<string> requests { get; } = [];

    /// <summary>The number of bytes of an archive after which the connection is closed. Null to send all.</summary>
    public int? cutAt { get; set; }

    /// <summary>The number of bytes of an archive after which nothing more is sent,
    /// though the connection stays open. Null to send all.</summary>
    public int? silentAt { get; set; }

    /// <summary>Answers requests that are not for a stored file, as the identity service does. Gets the
    /// head and the body of the request.</summary>
    public Func<string, string, string?>? service { get; init; }

    async Task serve()
    {
        try
        {
            while (true)
                _ = answer(await listener.AcceptTcpClientAsync());
        }
        catch (Exception problem) when (problem is SocketException or InvalidOperationException) { }
    }

    async Task answer(TcpClient client)
    {
        using var line = client;
        try
        {
            var stream = client.GetStream();
            var (head, body) = await read(stream);
            string[] words = head.Split(' ', 3);
            string path = Uri.UnescapeDataString(words[1].Split('?')[0].TrimStart('/'));
            lock (requests)
                requests.Add($"{words[0]} {path}");
            byte[]? content = service?.Invoke(head, body) is { } said ? Encoding.UTF8.GetBytes(said) : objects.GetValueOrDefault(path);
            string status = content == null ? "404 Not Found" : "200 OK";
            await stream.WriteAsync(
                Encoding.ASCII.GetBytes(
                    $"HTTP/1.1 {status}\r\nContent-Length: {content?.Length ?? 0}\r\nLast-Modified: Mon, 01 Jan 2024 00:00:00 GMT\r\nConnection: close\r\n\r\n"
                )
            );
            if (content == null || words[0] == "HEAD")
                return;
            int? end = path.EndsWith(".zip") ? cutAt ?? silentAt : null;
            await stream.WriteAsync(content.AsMemory(0, Math.Min(end ?? content.Length, content.Length)));
            if (end != null && silentAt != null)
                await Task.Delay(10_000);
            // Waits until the client closes the connection. Closing it here while data from the client is unread
            // would break it before everything has arrived.
            client.Client.Shutdown(SocketShutdown.Send);
            _ = await stream.ReadAtLeastAsync(new byte[1], 1, throwOnEndOfStream: false);
        }
        catch (IOException) { }
    }

    static async Task<(string head, string body)> read(NetworkStream stream)
    {
        var received = new StringBuilder();
        var part = new byte[4096];
        while (true)
        {
            string text = received.ToString();
            int end = text.IndexOf("\r\n\r\n", StringComparison.Ordinal);
            if (end >= 0)
            {
                string length = text[..end]
                    .Split("\r\n")
                    .FirstOrDefault(line => line.StartsWith("Content-Length:", StringComparison.OrdinalIgnoreCase), ":0")
                    .Split(':')[1];
                if (text.Length >= end + 4 + int.Parse(length))
                    return (text[..end], text[(end + 4)..]);
            }
            int count = await stream.ReadAsync(part);
            if (count == 0)
                return ("GET / ", "");
            received.Append(Encoding.UTF8.GetString(part, 0, count));
        }
    }

    public void Dispose() => listener.Dispose();
}
