namespace Vantrel.Stage.Tests;

/// <summary>Stores ever new values in the folder it is given, and says which are saved, until it is killed.</summary>
static class Writer
{
    static void Main(string[] args)
    {
        using var preferences = new Preferences(args[0], Console.Error.WriteLine);
        for (int i = preferences.getInt("round") + 1; ; i++)
        {
            preferences.setInt("round", i);
            preferences.setString("filler", new string((char)('a' + i % 26), 300_000));
            preferences.save();
            Console.WriteLine(i);
        }
    }
}
