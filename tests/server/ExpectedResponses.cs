namespace Vantrel.Server.Tests;

/// <summary>Sends requests whose success or refusal is part of a test.</summary>
static class ExpectedResponses
{
    /// <summary>Sends a request, and fails the test if the server refuses it.</summary>
    public static T ExpectSuccess<T>(this GameClient game, ApiRequest<T> request)
        where T : ApiResponse, new()
    {
        var response = game.Send(request);
        Assert.True(response.Status == ResponseStatus.Success, $"{response.Status}: {response.GetErrorMessage()}");
        return response;
    }

    /// <summary>Sends a request, and fails the test unless the server refuses it.</summary>
    /// <param name="reason">The message that the server must give. Null if any will do.</param>
    public static void ExpectRefusal<T>(this GameClient game, ApiRequest<T> request, string? reason = null)
        where T : ApiResponse, new()
    {
        var response = game.Send(request);
        Assert.Equal(ResponseStatus.Error, response.Status);
        if (reason != null)
            Assert.Equal(reason, response.GetErrorMessage());
    }
}
