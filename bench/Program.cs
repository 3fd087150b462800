using Bench;

Table.Begin();
PhysicsRows.Run();
DrawingRows.Run();
HandRows.Run();
return Table.End();
