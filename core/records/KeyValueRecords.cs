/*
 * Small records that pair a key, ID or label with one value. Those that override toString supply
 * the text for a drop-down list; the int, string and bool pairs keep the empty text that
 * _DataModel returns.
 */
namespace Vantrel.Core;

public sealed class IntKeyValPair : _DataModel
{
    public string key = "";
    public int value;

    public static IntKeyValPair create(string key, int value) => new() { key = key, value = value };
}

public sealed class StringKeyValPair : _DataModel
{
    public string key = "";
    public string value = "";
}

public sealed class BoolKeyValPair : _DataModel
{
    public string key = "";
    public bool value;
}

public sealed class IdNamePair : _DataModel
{
    public int id;
    public string name = "";

    public override string toString() => name;

    /// <summary>
    /// The method is named after a value, but its second argument becomes the name.
    /// </summary>
    public static IdNamePair newIdValuePair(int id, string name) => new() { id = id, name = name };
}

public sealed class IdValuePair : _DataModel
{
    public int id;
    public string value = "";

    public override string toString() => value;

    public static IdValuePair newIdValuePair(int id, string value) => new() { id = id, value = value };
}

public sealed class KeyValuePair : _DataModel
{
    public string key = "";
    public string value = "";

    /// <summary>
    /// A list shows the value; the key stays available to the code that handles the choice.
    /// </summary>
    public override string toString() => value;

    public static KeyValuePair newKeyValuePair(string key, string value) => new() { key = key, value = value };
}

public sealed class LabelValue : _DataModel
{
    public string label = "";
    public string value = "";

    /// <summary>
    /// Here the label is shown and the value is not, the reverse of KeyValuePair.
    /// </summary>
    public override string toString() => label;
}

public sealed class LabelValueInt : _DataModel
{
    public string label = "";
    public int value;

    public override string toString() => label;
}
