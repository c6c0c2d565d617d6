namespace Rondeva;

static class Program
{
    static int Main() => 0;
}
