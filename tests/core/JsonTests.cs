namespace Vantrel.Core.Tests;

public class JsonTests
{
    [Fact]
    public void Missing_and_null_members_keep_the_constructors_values()
    {
        var answer = Json.createFromJSON<_ResponseDataModel>(
            """{"status":"SUCCESS","errors":null,"current_user_data":null,"unknown":{"a":1}}""");

        Assert.Equal("SUCCESS", answer.status);
        Assert.Equal(-1, answer.forced_match_id);
        Assert.Equal(-1, answer.current_user_data.user_id);
        Assert.Empty(answer.errors);
    }
}
