/*
 * Checks how Json reads and writes records. Reading is lenient about values, where a missing or
 * unfit one leaves what the constructor set, but strict about the text as a whole, which must be
 * one well-formed object. Most tests read into Sample, whose fields cover the kinds of value, and
 * compare records by the JSON they are written as.
 */
using System.Text.Json;

namespace Vantrel.Core.Tests;

public class JsonTests
{
    /// <summary>
    /// Several fields start with telling values, such as -1 or [7], so that a value kept from the
    /// constructor differs from a type's default. The collections of Sample start empty; a Sample
    /// made in here by default would create others without end.
    /// </summary>
    class Sample
    {
        public int whole = -1;
        public long large;
        public float part;
        public bool flag;
        public string text = "made";
        public string? nothing = null;
        public List<int> numbers = [7];
        public List<Sample> samples = [];
        public Dictionary<string, Sample> named = [];
        public User user = new() { id = 5 };
    }

    static Sample Read(string json) => Json.createFromJSON<Sample>(json);

    /// <summary>
    /// The third text gives fields values of the wrong kind. It also shows that names are matched
    /// by letter case, as "Whole" does not set whole, and that an unknown record is skipped with
    /// all it holds.
    /// </summary>
    [Theory]
    [InlineData("{}")]
    [InlineData("""{"whole":null,"text":null,"numbers":null,"user":null,"named":null}""")]
    [InlineData("""{"whole":[1],"text":{"a":[]},"numbers":"x","user":[],"named":[],"Whole":3,"unknown":{"whole":4}}""")]
    public void What_the_text_lacks_keeps_the_constructors_values(string json) =>
        Assert.Equal(new Sample().encodeToJSON(), Read(json).encodeToJSON());

    /// <summary>
    /// Fractions are cut towards zero, so -17.9 gives -17; 3000000000 is too large and stops at
    /// int.MaxValue; an empty text holds no number and leaves the constructor's -1.
    /// </summary>
    [Theory]
    [InlineData("12", 12)]
    [InlineData("\"12\"", 12)]
    [InlineData("17.9", 17)]
    [InlineData("\"-17.9\"", -17)]
    [InlineData("1e3", 1000)]
    [InlineData("true", 1)]
    [InlineData("3000000000", int.MaxValue)]
    [InlineData("\"\"", -1)]
    public void Whole_numbers_are_read_from_whatever_holds_one(string json, int expected) =>
        Assert.Equal(expected, Read($$"""{"whole":{{json}}}""").whole);

    [Theory]
    [InlineData("true", true)]
    [InlineData("1", true)]
    [InlineData("\"1\"", true)]
    [InlineData("\"true\"", true)]
    [InlineData("0", false)]
    [InlineData("\"0\"", false)]
    public void Flags_are_read_from_numbers_and_texts_too(string json, bool expected) =>
        Assert.Equal(expected, Read($$"""{"flag":{{json}}}""").flag);

    [Fact]
    public void A_record_comes_back_as_it_was_written()
    {
        // numbers is emptied on purpose: the constructor puts 7 in it, so a reader that ignored or
        // added to an empty list would be caught.
        var sample = new Sample
        {
            whole = int.MinValue, large = long.MaxValue, part = 0.1f, flag = true, text = "\"é😀\"\\\n<b>", numbers = [],
            samples = [new() { numbers = [1, 2] }], named = { ["ü"] = new() { user = { user_name = "Ada" } } },
        };
        string json = sample.encodeToJSON();
        var copy = Read(json);

        Assert.Equal(json, copy.encodeToJSON());
        // Equal JSON is not proof enough, since a value spoilt in writing would be spoilt in both
        // texts; these fields are compared with the record itself.
        Assert.Equal((sample.large, sample.part, sample.text), (copy.large, copy.part, copy.text));
        Assert.Empty(copy.numbers);
        Assert.Equal([1, 2], copy.samples[0].numbers);
        Assert.Equal(("Ada", 5), (copy.named["ü"].user.user_name, copy.named["ü"].user.id));
    }

    [Fact]
    public void An_answer_is_written_with_the_fields_of_its_own_class()
    {
        // The variable has the base type, but the writer must go by the object's own class, or
        // "own" would be missing. Inherited fields come first.
        _ResponseDataModel answer = new Derived { status = "SUCCESS" };
        Assert.StartsWith("""{"status":"SUCCESS","message":null,"errors":[],""", answer.encodeToJSON());
        Assert.EndsWith(""","forced_match_id":-1,"own":3}""", answer.encodeToJSON());
    }

    class Derived : _ResponseDataModel { public int own = 3; }

    /// <summary>
    /// Besides broken text, this refuses an array at the top, a second record after the first, and
    /// half of a surrogate pair in a value or a name.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("<html>")]
    [InlineData("[]")]
    [InlineData("""{"whole":1""")]
    [InlineData("""{"whole":1} {}""")]
    [InlineData("""{"text":"\ud800"}""")]
    [InlineData("""{"\ud800":1}""")]
    public void Text_that_is_no_record_is_refused(string json) =>
        Assert.ThrowsAny<JsonException>(() => Read(json));
}
