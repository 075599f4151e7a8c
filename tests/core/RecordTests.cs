/*
 * Checks the records that servers send: how a link's data becomes a bundle, which message a failed
 * answer shows, and whether the record classes survive being written and read. The last check
 * finds the classes by reflection, so a new one is covered as soon as it is public and derives
 * from one of the two base classes.
 */
namespace Vantrel.Core.Tests;

public class RecordTests
{
    [Fact]
    public void A_servers_link_becomes_the_arguments_of_its_page()
    {
        var notification = Json.createFromJSON<VantrelNotification>(
            """{"bundle_data":{"int_vals":[{"key":"id","value":7}],"string_vals":[{"key":"id","value":"x"}],"bool_vals":[{"key":"open","value":true}]}}""");
        var bundle = BundleData.createBundleFromBundleData(notification.bundle_data);

        // Each kind of value has its own names: "id" is 7 as a number and "x" as a text, while
        // "open", a flag, gives the defaults when asked for as either.
        Assert.Equal((7, "x", true), (bundle.getInt("id", -1), bundle.getString("id", null), bundle.getBool("open", false)));
        Assert.Equal((-1, null), (bundle.getInt("open", -1), bundle.getString("open", null)));
        // A name can be set once per kind; the second attempt throws and leaves the 7 in place.
        Assert.Throws<ArgumentException>(() => bundle.setInt("id", 8));
        Assert.Equal(7, bundle.getInt("id", -1));
    }

    [Fact]
    public void A_failed_answer_tells_its_message_or_else_its_errors()
    {
        // Each error is followed by a space, hence the one at the end. An empty message still
        // counts as a message, so the errors step in just when it is null.
        Assert.Equal("a b ", new _ResponseDataModel { errors = ["a", "b"] }.getErrorMessage());
        Assert.Equal("", new _ResponseDataModel { message = "", errors = ["a"] }.getErrorMessage());
    }

    /// <summary>Finds fields that have no form in JSON, and records that hold their own kind without end.</summary>
    [Fact]
    public void Every_record_can_be_made_written_and_read()
    {
        var records = typeof(_DataModel).Assembly.GetExportedTypes().Where(type => !type.IsAbstract
            && (type.IsSubclassOf(typeof(_DataModel)) || type.IsSubclassOf(typeof(_ResponseDataModel)))).ToList();
        var read = typeof(Json).GetMethod(nameof(Json.createFromJSON))!;

        Assert.All(records, type =>
        {
            string text = Activator.CreateInstance(type)!.encodeToJSON();
            Assert.Equal(text, read.MakeGenericMethod(type).Invoke(null, [text])!.encodeToJSON());
        });
        // Assert.All passes on an empty list, so this guards against a search that finds too
        // little.
        Assert.True(records.Count > 50);
    }
}
