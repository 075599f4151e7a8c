/*
 * Serves settings from a dictionary in memory and mirrors it to a JSON file. The constructor fills
 * the dictionary once; after that the getters read only memory, and setters and deletions mark it
 * as changed and start a one-shot timer. That timer, an explicit save or Dispose then encodes the
 * whole dictionary and replaces the file. Two locks keep this in order: one guards the dictionary,
 * the other lets one write run at a time, and where both are held the write lock is taken first.
 */
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Vantrel.Stage;

/// <summary>
/// What the game remembers from one run to the next: whole numbers, fractions and texts by key, in one file.
/// A change is on disk a moment later, many changes at once; <see cref="save"/> returns when it is.
/// Trouble with the file is reported in words for the user, and never stops the game.
/// </summary>
public class Preferences : IDisposable
{
    /// <summary>
    /// In milliseconds.
    /// </summary>
    const int GatherFor = 100, RetryAfter = 5000;

    readonly Dictionary<string, object> values = [];
    readonly Lock writing = new();
    readonly string file;
    readonly Action<string> report;
    readonly Timer later;
    /// <summary>
    /// The first is guarded by the lock on values, the second by the one on writing.
    /// </summary>
    bool changed, failing;

    public Preferences(string folder, Action<string> report)
    {
        file = Path.Combine(folder, "preferences.json");
        this.report = report;
        // Without a due time the timer stays at rest until Changed sets one, so it can't fire
        // while Load fills the dictionary.
        later = new(_ => save());
        Load();
    }

    /// <summary>
    /// A fraction is cut towards zero, 2.9 to 2 and -2.9 to -2; a text under the key gives the
    /// default.
    /// </summary>
    public int getInt(string key, int default_value = 0) => Find(key) switch
    {
        int number => number,
        float number => (int)number,
        _ => default_value,
    };

    public float getFloat(string key, float default_value = 0) => Find(key) switch
    {
        int number => number,
        float number => number,
        _ => default_value,
    };

    public string getString(string key, string default_value = "") => Find(key) as string ?? default_value;

    public void setInt(string key, int value) => Set(key, value);
    public void setFloat(string key, float value) => Set(key, value);
    public void setString(string key, string value) => Set(key, value);

    public bool hasKey(string key) => Find(key) != null;

    public void deleteKey(string key)
    {
        lock (values)
            if (values.Remove(key)) Changed();
    }

    public void deleteAll()
    {
        lock (values)
        {
            values.Clear();
            Changed();
        }
    }

    /// <summary>Returns when all that was set is on disk.</summary>
    public void save()
    {
        // A save that comes during another waits here for that write to end, even if it then finds
        // nothing left to do.
        lock (writing)
        {
            byte[] text;
            lock (values)
            {
                if (!changed) return;
                // Cleared together with taking the snapshot, so a change made during the write
                // marks the data again and gets a write of its own.
                changed = false;
                text = Encode();
            }
            try
            {
                WholeFile.Write(file, text);
                failing = false;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // The snapshot didn't reach the disk, so the data counts as changed again. If a
                // setter has already started the timer, its earlier time stands.
                lock (values) Changed(RetryAfter);
                // Only the first failure in a row is reported, not each retry; a write that
                // succeeds resets this.
                if (!failing) report($"Your settings can't be saved: {e.Message}");
                failing = true;
            }
        }
    }

    public void Dispose()
    {
        save();
        later.Dispose();
        GC.SuppressFinalize(this);
    }

    object? Find(string key)
    {
        lock (values) return values.GetValueOrDefault(key);
    }

    void Set(string key, object value)
    {
        lock (values)
        {
            // An equal value of the same type causes no write; the int 1 and the float 1 count as
            // different.
            if (value.Equals(values.GetValueOrDefault(key))) return;
            values[key] = value;
            Changed();
        }
    }

    /// <summary>
    /// Call only with values locked. While a write is pending, further changes don't move it, so a
    /// steady stream of them can't put it off.
    /// </summary>
    void Changed(int writeAfter = GatherFor)
    {
        if (changed) return;
        changed = true;
        later.Change(writeAfter, Timeout.Infinite);
    }

    byte[] Encode()
    {
        using var text = new MemoryStream();
        // Must be disposed before the stream is read, as that flushes what the writer still
        // buffers.
        using (var json = new Utf8JsonWriter(text, new() { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
        {
            json.WriteStartObject();
            foreach (var (key, value) in values)
                if (value is int whole) json.WriteNumber(key, whole);
                else if (value is float number && float.IsFinite(number)) json.WriteNumber(key, number);
                else json.WriteString(key, value.ToString());
            json.WriteEndObject();
        }
        return text.ToArray();
    }

    void Load()
    {
        if (!File.Exists(file)) return;
        try
        {
            using var json = JsonDocument.Parse(File.ReadAllBytes(file));
            foreach (var pair in json.RootElement.EnumerateObject())
                if (pair.Value.ValueKind == JsonValueKind.String) values[pair.Name] = pair.Value.GetString()!;
                else values[pair.Name] = pair.Value.TryGetInt32(out int whole) ? whole : (float)pair.Value.GetDouble();
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            // Reading may have failed halfway; no part of a damaged file is kept.
            values.Clear();
            SetAside();
        }
    }

    void SetAside()
    {
        var aside = $"{file}.damaged-{DateTime.Now:yyyyMMdd-HHmmss}";
        try
        {
            // Moved away so that the next save doesn't overwrite it.
            File.Move(file, aside);
            report($"Your settings could not be read and start afresh. The old file is kept as {aside}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            report($"Your settings can't be read: {e.Message}");
        }
    }
}
